namespace Roadmirth.Simulation;

/// Asking for a way, and giving it back.
sealed partial class RightOfWay
{
    /// A driver who can still stop in comfort gives his way back when the light changes or the player moves in.
    public void GiveBackIfStopping(TrafficVehicle car, int area, int slot, float distance, bool first)
    {
        int group = areas[area].Group[slot];
        bool mayNot = Has(shut[area] | littered[area] | (car.GoesRound ? 0 : BlockedByPlayer(area)), slot)
            || Signals[areas[area], group] != Light.Green && !GetsOver(car, areas[area], group, distance);
        mayNot |= IsWaitedFor(areas[area], slot, car);
        bool stuck = !first || car.Speed < .3f && distance > 4; // behind somebody who gave his way back it would block everyone
        if ((mayNot || stuck) && distance >= car.Speed * car.Speed / (2 * 3.2f) + .5f) Drop(area, car.Index, enteredToo: false);
    }

    /// Whether somebody has stood before this way for so long that others stop at green for him.
    bool IsWaitedFor(ConflictArea area, int slot, TrafficVehicle car)
    {
        var (vehicle, its) = urgent[area.Id];
        return vehicle >= 0 && vehicle != car.Index && vehicles[vehicle].Waited > 2.5f * patience && area.Conflicts(its, slot);
    }

    public void TryTake(TrafficVehicle car, int area, int slot, float distance)
    {
        car.Refused = Ask(car, areas[area], slot, distance);
        if (car.Refused == Refusal.None) holders[area].Add(new() { Vehicle = car.Index, Slot = slot });
    }

    /// Who has backed out of a junction and still stands in it needs his way again before he drives on.
    public bool Retake(TrafficVehicle car, int area, int slot)
    {
        if (IsCrossed(area, slot)) return false;
        holders[area].Add(new() { Vehicle = car.Index, Slot = slot });
        return true;
    }

    Refusal Ask(TrafficVehicle car, ConflictArea area, int slot, float distance)
    {
        if (Has(shut[area.Id] | littered[area.Id], slot)) return Refusal.Closed;
        if (!car.GoesRound && (Has(blocked[area.Id], slot) || blocked[area.Id] != 0 && MeetsPlayer(car, area, slot))) return Refusal.Player;
        foreach (var holder in holders[area.Id]) if (holder.Slot == slot && vehicles[holder.Vehicle].BacksOut) return Refusal.Crossing;
        int group = area.Group[slot];
        var light = Signals[area, group];
        // Who has waited for a gap goes on yellow.
        bool clears = car.Waited > 4 && GetsOver(car, area, group, distance);
        if (light != Light.Green && !clears) return Refusal.RedLight;
        if (IsCrossed(area.Id, slot, .5f, car.Index) || MeetsLongOne(car, area, slot)) return Refusal.Crossing;
        if (!HasRoomBehind(car, area, slot)) return Refusal.NoRoom;
        if (area.Id == playerArea && distance > .5f && (Has(playerWay, slot) || MeetsPlayer(car, area, slot))) return Refusal.Courtesy;
        if (CutsOffPlayer(car, area, slot, distance)) return Refusal.GiveWay;
        if (urgent[area.Id].Vehicle == car.Index) return Refusal.None;
        if (urgent[area.Id].Vehicle >= 0 && area.Conflicts(urgent[area.Id].Slot, slot)) return Refusal.Courtesy;
        return area.Rank[slot] > 0 && MustGiveWay(car, area, slot, distance) ? Refusal.GiveWay : Refusal.None;
    }

    /// Who stands close to the line passes it before the red.
    bool GetsOver(TrafficVehicle car, ConflictArea area, int group, float distance) =>
        distance < 3 && Duration(distance + car.Kind.Nose, car.Speed, float.MaxValue, car.Kind.Strength * .8f) < Signals.LeftOfYellow(area, group);

    /// Two long ones, of whom at least one turns.
    bool MeetsPlayer(TrafficVehicle car, ConflictArea area, int slot) => isPlayerLong && car.Kind.IsLong && links[area.Links[slot]].Turn != TurnWay.Straight;

    /// Somebody long is inside, and either of them turns.
    internal bool MeetsLongOne(TrafficVehicle car, ConflictArea area, int slot)
    {
        if (!car.Kind.IsLong) return false;
        bool turns = links[area.Links[slot]].Turn != TurnWay.Straight;
        foreach (var holder in holders[area.Id])
        {
            var way = links[area.Links[holder.Slot]];
            if (holder.Slot == slot || !(turns || way.Turn != TurnWay.Straight) || !vehicles[holder.Vehicle].Kind.IsLong) continue;
            if (occupancy.Tail(vehicles[holder.Vehicle], way.Id) < way.Length) return true;
        }
        return false;
    }

    bool MustGiveWay(TrafficVehicle car, ConflictArea area, int slot, float distance)
    {
        foreach (var comer in comers[area.Id])
        {
            var other = vehicles[comer.Vehicle];
            if (comer.Vehicle == car.Index || area.Rank[comer.Slot] >= area.Rank[slot] || !area.Conflicts(comer.Slot, slot)) continue;
            bool isNext = other.Refused == Refusal.Crossing || area.HasLights && other.Refused == Refusal.RedLight;
            if (other.Speed < .5f && other.Waited > 1.5f && !isNext) continue; // it can't go anyway
            if (Signals[area, area.Group[comer.Slot]] != Light.Green) continue;
            if (IsThereFirst(comer, other.Speed, car, area, slot, distance)) return true;
        }
        return false;
    }

    /// Whether somebody who goes first is there before its tail is through.
    bool IsThereFirst(in Comer other, float speed, TrafficVehicle car, ConflictArea area, int slot, float distance, float reserve = .8f)
    {
        var way = links[area.Links[slot]];
        float top = way.Speed[way.Speed.Length / 2], across = area.Overlap[slot, other.Slot].To + car.Kind.Back;
        float mine = car.Speed > top ? distance * 2 / (car.Speed + top) + across / top : Duration(distance + across, car.Speed, top, car.Kind.Strength * .8f); // it slows down for a corner
        return (other.Distance + area.Overlap[other.Slot, slot].From) / MathF.Max(speed, 4) <= mine + reserve;
    }

    /// A long one takes more time to turn than he has to brake. Nobody knows where he wants to go.
    bool CutsOffPlayer(TrafficVehicle car, ConflictArea area, int slot, float distance)
    {
        const float reserve = 2; // seconds: nobody else has to brake for them, and he'd think that they don't see him
        foreach (var (id, from, metres, speed) in playerComes)
            for (int his = 0; his < area.Links.Length && id == area.Id; his++)
                if (Leads(area, his, from) && area.Rank[his] < area.Rank[slot] && area.Conflicts(his, slot) && Signals[area, area.Group[his]] == Light.Green
                    && IsThereFirst(new(-1, his, metres), speed, car, area, slot, distance, reserve)) return true;
        return false;
    }

    /// Seconds for a way that begins at this speed and is driven no faster than `top`.
    internal static float Duration(float metres, float speed, float top, float strength)
    {
        if (speed >= top) return metres / MathF.Max(speed, 1);
        float spurt = (top * top - speed * speed) / (2 * strength);
        return spurt >= metres ? (MathF.Sqrt(speed * speed + 2 * strength * metres) - speed) / strength : (top - speed) / strength + (metres - spurt) / top;
    }

    /// Whether the whole vehicle fits in behind the last one beyond the junction.
    bool HasRoomBehind(TrafficVehicle car, ConflictArea area, int slot)
    {
        int link = area.Links[slot], next = Array.IndexOf(car.Route, link, 0, car.RouteCount);
        car.RoomTakenBy = -1;
        if (next < 0) return true;
        float need = car.Kind.Length + 3 + TakenBySlowOnes(car, area, links[link].Next[0]), room = 0;
        for (int i = next + 1; i < car.RouteCount && room < need + 30; i++)
        {
            var way = links[car.Route[i]];
            if (way.Area >= 0 && !Holds(car.Index, way.Area)) break;
            if (way.Id == player.Link && player.Speed < 2 && !FitsBehindPlayer(car, area, links[link].Next[0], room + player.Rear)) return false;
            foreach (ref readonly var one in occupancy.On(way.Id))
            {
                if (one.Vehicle == car.Index || MathF.Abs(one.Side) >= 2 || one.Front <= 0) continue;
                if (room + one.Rear + one.Speed * 2.5f >= need) continue;
                car.RoomTakenBy = one.Vehicle;
                return false;
            }
            room += way.Length;
        }
        return room >= MathF.Min(need, car.Kind.Length + 1);
    }

    /// Behind a player who stands, everybody will stand who is on his way there: none of them in the junction.
    bool FitsBehindPlayer(TrafficVehicle car, ConflictArea area, int lane, float room)
    {
        float taken = car.Kind.Length + car.Kind.LeavesFree;
        foreach (ref readonly var one in occupancy.On(player.Link))
            if (one.Vehicle != car.Index && one.Rear >= 0 && one.Rear < player.Rear && MathF.Abs(one.Side) < 2) taken += one.Front - one.Rear + 3;
        foreach (var holder in holders[area.Id])
        {
            int way = area.Links[holder.Slot];
            if (holder.Vehicle != car.Index && links[way].Next[0] == lane && occupancy.Tail(vehicles[holder.Vehicle], way) < links[way].Length) taken += vehicles[holder.Vehicle].Kind.Length + 3;
        }
        return taken <= room;
    }

    /// Others that are still inside will stand on the same lane behind.
    float TakenBySlowOnes(TrafficVehicle car, ConflictArea area, int lane)
    {
        float taken = 0;
        foreach (var holder in holders[area.Id])
        {
            int way = area.Links[holder.Slot];
            var other = vehicles[holder.Vehicle];
            if (holder.Vehicle == car.Index || links[way].Next[0] != lane || other.Speed >= 3) continue;
            if (occupancy.Tail(other, way) < links[way].Length) taken += other.Kind.Length + 3;
        }
        return taken;
    }
}
