using System.Runtime.InteropServices;

namespace Roadmirth.Engine;

/// A drop on a pane: metres from the middle of its lower edge.
public struct Drop
{
    public Vector2 Place, Speed;
    public float Radius, Age, Life, Seed, Tail;
}

/// Rain on a window, seen from inside the cab. The object stands at the middle of the pane's lower edge, x along it, y up.
public sealed class WetGlass(float width, float height) : Component
{
    /// Heavier drops run; at speed the wind takes them along.
    const float Running = .0082f, MostDropsPerSquareMetre = 300;
    readonly Chance chance = new(3);
    readonly List<Drop> drops = [], born = [];

    public Vector2 Size => new(width, height);
    /// Which way the wind drags water: up a windscreen, back along a side window.
    public Vector2 Drag { get; set; } = Vector2.UnitY;
    /// How hard it rains on it, from 0 to 1, and how strongly weight and wind move drops, told by whoever drives.
    public float Rain { get; set; }
    public float Gravity { get; set; } = .9f;
    public float Wind { get; set; }
    /// How dry a blade left a place: 1 where it passes now, 0 once it is wet again.
    public Func<Vector2, float>? Dryness { get; set; }
    /// Metres at its upper edge where there is no glass now.
    public float Without { get; set; }
    public uint Views { get; set; } = 1;
    public ReadOnlySpan<Drop> Drops => CollectionsMarshal.AsSpan(drops);

    /// Drops that are there already.
    public void Splash(int many)
    {
        for (; many > 0; many--) drops.Add(Fallen());
    }

    float Full => width * height * MostDropsPerSquareMetre * MathF.Sqrt(Math.Clamp(Rain, 0, 1)) * (Game.Stage.Settings.Preset != PicturePreset.Low ? 1 : .6f);

    protected override void OnEnabled()
    {
        Game.Stage.WetGlasses.Add(this);
        Splash((int)(Full * .8f)); // it has rained before anyone looked
    }

    protected override void OnDisabled()
    {
        Game.Stage.WetGlasses.Remove(this);
        drops.Clear();
    }

    protected override void OnUpdate()
    {
        float seconds = Clock.Delta, full = Full;
        if (full <= 0 && drops.Count == 0 || seconds <= 0) return;
        for (float many = full / 2.8f * seconds + chance.Between(0, 1); many >= 1 && drops.Count < full * 1.3f; many--)
        {
            var drop = Fallen();
            if (Dryness == null || chance.Between(0, 1) > Dryness(drop.Place)) drops.Add(drop);
        }
        Run(seconds);
    }

    Drop Fallen()
    {
        float big = MathF.Pow(chance.Between(0, 1), 3.6f);
        return new()
        {
            Place = new(chance.Between(-.5f, .5f) * width, chance.Between(0, 1) * height),
            Radius = .0032f + .0084f * big, Life = chance.Between(1.6f, 4.4f), Seed = chance.Between(0, 1),
        };
    }

    void Run(float seconds)
    {
        var all = CollectionsMarshal.AsSpan(drops);
        int kept = 0;
        for (int i = 0; i < all.Length; i++)
        {
            var drop = all[i];
            drop.Age += seconds;
            if (drop.Age > drop.Life || Dryness?.Invoke(drop.Place) >= 1) continue;
            float heavy = Math.Clamp((drop.Radius - Running) / .006f, 0, 1.2f);
            if (heavy > 0)
            {
                var pull = new Vector2(Drag.Y * drop.Place.X * .5f * Wind, -.18f * Gravity) + Drag * (.60f * Wind);
                float sticky = MathF.Max(0, MathF.Sin(drop.Age * (2.5f + drop.Seed * 3) + drop.Seed * 40) + .35f);      // stops and starts
                drop.Speed += (pull * (heavy * sticky * 1.6f) - drop.Speed) * Math.Min(1, seconds * 7);
                drop.Place += drop.Speed * seconds;
                drop.Tail += (Math.Clamp(drop.Speed.Length() / drop.Radius * .34f, 0, 14) - drop.Tail) * Math.Min(1, seconds * 5);
                if (drop.Tail > 3 && chance.Between(0, 1) < seconds * 5)
                    born.Add(new() { Place = drop.Place - drop.Speed * .12f, Radius = chance.Between(.0022f, .004f), Life = chance.Between(.8f, 2), Seed = chance.Between(0, 1) });
            }
            if (MathF.Abs(drop.Place.X) < width / 2 && drop.Place.Y > 0 && drop.Place.Y < height - Without) all[kept++] = drop;
        }
        drops.RemoveRange(kept, drops.Count - kept);
        drops.AddRange(born);
        born.Clear();
    }
}
