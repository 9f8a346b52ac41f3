using System.Globalization;
using System.Threading.Tasks;
using Roadmirth.TestDrive;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
int wrong = 0;
static IEnumerable<RegionRecord> Regions(string[] wishes) => RegionRecord.All.Where(record => wishes is not [var id, ..] || record.Id.EndsWith(id, StringComparison.Ordinal));
void Blame(List<string> faults)
{
    foreach (string fault in faults) Console.WriteLine($"    {fault}");
    wrong += faults.Count;
}
if (args is ["--night", var from, var count])
{
    ulong first = ulong.Parse(from, CultureInfo.InvariantCulture);
    object screen = new();
    Parallel.For(0, int.Parse(count, CultureInfo.InvariantCulture), new() { MaxDegreeOfParallelism = 3 }, seed =>
    {
        if (Night.Drive(first + (ulong)seed) is not { } fault) return;
        lock (screen) { Console.WriteLine(fault); wrong++; }
    });
    Console.WriteLine($"{count} drives, {wrong} went wrong");
    return wrong == 0 ? 0 : 1;
}
if (args is ["--hands", .. var how])
{
    float Number(int i, float otherwise) => i < how.Length ? float.Parse(how[i], CultureInfo.InvariantCulture) : otherwise;
    Parallel.ForEach(Roadmirth.Models.Cabins.Names, new() { MaxDegreeOfParallelism = 3 }, truck =>
    {
        if (!HandsCheck.Run(truck, Number(0, 60), (int)Number(1, 60), (ulong)Number(2, 1))) System.Threading.Interlocked.Increment(ref wrong);
    });
    return wrong == 0 ? 0 : 1;
}
if (args is ["--keys", .. var keys])
{
    if (keys is [var region])
    {
        Novice.Print(region);
        TurnOffs.Print(region);
        Beginner.Print(region);
    }
    else { Taps.Print(); Beginner.Print(); }
    return 0;
}
if (args is ["--yards", .. var yards])
{
    foreach (var record in Regions(yards))
        foreach (var (what, all, faults) in YardVisits.Drive(record, yards is [_, var trailer, ..] ? trailer : "box", yards is [_, _, var where, ..] ? where : "", yards is [_, _, _, var truck, ..] ? truck : "juniper", yards is [.., "light"] ? DrivingHelp.Light : DrivingHelp.Full))
        {
            Console.WriteLine($"{record.Name}: {all - faults.Count} of {all} {what}");
            Blame(faults);
        }
    return wrong == 0 ? 0 : 1;
}
if (args is ["--poor", .. var poor])
{
    foreach (var record in Regions(poor))
        foreach (var (what, seconds, faults) in PoorStarts.Drive(record, "box", poor is [_, var where, ..] ? where : "", poor is [_, _, var truck] ? truck : "juniper").Concat(poor.Length < 2 ? PoorStarts.AtGarages(record) : []))
        {
            Console.WriteLine($"{record.Name}: {seconds.Count} of {seconds.Count + faults.Count} {what}, after {seconds.Order().ElementAtOrDefault(seconds.Count / 2):0} s");
            Blame(faults);
        }
    return wrong == 0 ? 0 : 1;
}
if (args is ["--leave", .. var leave])
{
    foreach (var record in Regions(leave))
    {
        var (_, all, faults) = SetOuts.Drive(record, leave is [_, var truck, ..] ? truck : "juniper", leave is [_, _, var where] ? where : "");
        Console.WriteLine($"{record.Name}: {all - faults.Count} of {all} set out");
        Blame(faults);
    }
    return wrong == 0 ? 0 : 1;
}
if (args is ["--rounds", .. var rounds])
{
    string Wish(int i, string otherwise) => i < rounds.Length ? rounds[i] : otherwise;
    foreach (var record in RegionRecord.All.Where(record => record.Id.EndsWith(Wish(0, ""), StringComparison.Ordinal)))
    {
        using var drive = new Rounds(record.Id, ulong.Parse(Wish(2, "1"), CultureInfo.InvariantCulture), double.Parse(Wish(1, "120"), CultureInfo.InvariantCulture), Wish(4, "box"), Wish(3, ""));
        drive.Drive();
        Console.WriteLine($"{record.Name}: {drive.Watch}");
        Console.WriteLine($"    {drive.Doings}");
        Console.WriteLine($"    {drive.HeldUp}");
        if (drive.Learner is { } learner) Console.WriteLine($"    {learner}");
        foreach (string fault in drive.Watch.Faults.Concat(drive.Stands.Faults))
        {
            Console.WriteLine($"    {fault}");
            wrong++;
        }
    }
    return wrong == 0 ? 0 : 1;
}
if (args is ["--jams", .. var jams])
{
    foreach (var record in Regions(jams))
    {
        var (all, faults) = TownJams.Drive(record, jams is [_, var trailer, ..] ? trailer : "box", jams is [_, _, var where] ? where : "");
        Console.WriteLine($"{record.Name}: {all - faults.Count} of {all} got away");
        Blame(faults);
    }
    return wrong == 0 ? 0 : 1;
}
if (args is ["--corners", .. var corners])
{
    foreach (var record in Regions(corners))
        foreach (var help in (ReadOnlySpan<DrivingHelp>)[DrivingHelp.Full, DrivingHelp.ButTurns, DrivingHelp.Light])
        {
            var (all, faults) = Corners.Drive(record, corners is [_, var trailer, ..] ? trailer : "box", help, corners is [_, _, var where, ..] ? where : "");
            Console.WriteLine($"{record.Name}, {help}: {all - faults.Count} of {all} got out");
            Blame(faults);
        }
    return wrong == 0 ? 0 : 1;
}
if (args is ["--turnabouts", .. var turns])
{
    foreach (var record in Regions(turns))
    {
        var (all, faults) = Turnabouts.Drive(record, turns is [_, var trailer, ..] ? trailer : "box", apart: 60, turns is [_, _, var where, ..] ? where : "");
        Console.WriteLine($"{record.Name}: {all - faults.Count} of {all} got away");
        Blame(faults);
    }
    return wrong == 0 ? 0 : 1;
}
if (args is ["--tows", .. var tows])
{
    foreach (var record in Regions(tows))
    {
        var (all, faults) = Tows.Drive(record, tows is [_, not "", ..] ? tows[1] : null, tows is [.., "light"] ? DrivingHelp.Light : DrivingHelp.Full, tows is [_, _, var where, ..] ? where : "");
        Console.WriteLine($"{record.Name}: {all - faults.Count} of {all} drove on after a tow");
        Blame(faults);
    }
    return wrong == 0 ? 0 : 1;
}
if (args is ["--pets", .. var which])
{
    return PetFit.Print(which) ? 0 : 1;
}
if (args is ["--life", .. var life])
{
    // region, preset, minutes
    var all = from layout in Layout.Whole where life is not [var id, ..] || id == "all" || layout.Record.Id.EndsWith(id, StringComparison.Ordinal)
              from preset in life is [_, var name, ..] ? [Enum.Parse<PicturePreset>(name, ignoreCase: true)] : new[] { PicturePreset.Low, PicturePreset.High }
              select (layout, preset);
    object screen = new();
    Parallel.ForEach(all, new() { MaxDegreeOfParallelism = 3 }, one =>
    {
        var faults = LifeDrive.Run(one.layout, one.preset, life is [_, _, var minutes] ? double.Parse(minutes, CultureInfo.InvariantCulture) : 15);
        lock (screen) foreach (string fault in faults) { Console.WriteLine(fault); wrong++; }
    });
    return wrong == 0 ? 0 : 1;
}
if (args is ["--sites", .. var sites])
{
    object screen = new();
    Parallel.ForEach(Layout.Whole.Where(layout => sites is not [var id, ..] || id == "all" || layout.Record.Id.EndsWith(id, StringComparison.Ordinal)), new() { MaxDegreeOfParallelism = 3 }, layout =>
    {
        var faults = WorkWatching.Run(layout, sites is [_, var minutes] ? double.Parse(minutes, CultureInfo.InvariantCulture) : 60);
        lock (screen) foreach (string fault in faults) { Console.WriteLine(fault); wrong++; }
    });
    return wrong == 0 ? 0 : 1;
}
if (args is ["--rates", var rates])
{
    Rates.Write(rates);
    return 0;
}
if (args is ["--plots", var folder])
{
    Plots.Save(folder);
    return 0;
}
if (args is ["--survey", .. var wishes])
{
    string Wish(int i, string otherwise) => i < wishes.Length ? wishes[i] : otherwise;
    foreach (var record in RegionRecord.All.Where(record => record.Id.EndsWith(Wish(0, ""), StringComparison.Ordinal)))
    {
        using var track = new Track(cells: 0);
        var region = new Region(record, RegionUse.Driven);
        track.Game.Add(region.NewThing());
        string trailer = Wish(1, "box"), where = Wish(2, "");
        foreach (string fault in (IEnumerable<string>)[.. Starts.Blocked(track, region), .. Survey.Drive(track, region, trailer, way => way.Name.Contains(where)), .. YardWork.Drive(track, region, trailer, spot => spot.Id.Contains(where)), .. Survey.Strays(new Region(record, RegionUse.Seen))])
        {
            Console.WriteLine(fault);
            wrong++;
        }
        Console.WriteLine($"{record.Name}: driven");
    }
    return wrong == 0 ? 0 : 1;
}
if (args is ["--outlook", .. var outlook])
{
    foreach (var record in Regions(outlook))
    {
        using var drive = new Outlook(record.Id, outlook is [_, var trailer, ..] ? trailer : "box");
        var (all, faults) = drive.Look(outlook is [_, _, var where] ? where : "");
        Console.WriteLine($"{record.Name}: {all} places");
        Blame(faults);
        if (outlook is [_, _, _, var minutes, ..]) Blame(drive.Ride(int.Parse(minutes, CultureInfo.InvariantCulture)));
    }
    return wrong == 0 ? 0 : 1;
}
if (args is ["--fuel", .. var rig])
{
    foreach (var record in RegionRecord.All.Where(record => rig is not [var id, ..] || record.Id.EndsWith(id, StringComparison.Ordinal)))
    {
        using var track = new Track(cells: 0);
        var region = new Region(record, RegionUse.Driven);
        track.Game.Add(region.NewThing());
        foreach (string fault in Fuelling.Drive(track, region, rig is [_, var trailer, ..] ? trailer : "lowbed"))
        {
            Console.WriteLine(fault);
            wrong++;
        }
        Console.WriteLine($"{record.Name}: fuelled");
    }
    return wrong == 0 ? 0 : 1;
}
if (args is ["--hairpins"])
{
    foreach (var record in RegionRecord.All)
    {
        using var track = new Track(cells: 0);
        var region = new Region(record, RegionUse.Driven);
        track.Game.Add(region.NewThing());
        foreach (string fault in Hairpins.Drive(track, region))
        {
            Console.WriteLine(fault);
            wrong++;
        }
        Console.WriteLine($"{record.Name}: driven");
    }
    return wrong == 0 ? 0 : 1;
}
if (args is ["--banks", .. var with])
{
    foreach (var record in RegionRecord.All.Where(record => with is not [var id, ..] || record.Id.EndsWith(id, StringComparison.Ordinal)))
    {
        using var track = new Track(cells: 0);
        var region = new Region(record, RegionUse.Driven);
        track.Game.Add(region.NewThing());
        foreach (string fault in Banks.Drive(track, region, with is [_, var trailer, ..] ? trailer : "log-carrier", apart: 45))
        {
            Console.WriteLine(fault);
            wrong++;
        }
        Console.WriteLine($"{record.Name}: driven");
    }
    return wrong == 0 ? 0 : 1;
}
foreach (var figure in Figures.All())
{
    Console.WriteLine($"{(figure.Holds ? "   " : "!! ")}{figure.What,-52}{figure.Value,9:0.0##} {figure.Unit,-10} {figure.Least} to {figure.Most}");
    if (!figure.Holds) wrong++;
}
return wrong == 0 ? 0 : 1;
