namespace Roadmirth.Models;

/// Lamps, smoke and dust around things that are built here.
static class WeatherExhibits
{
    /// A side window on its way down: drops keep to the glass.
    [Showcase("cab-window")]
    static void Window(GameHost game)
    {
        Showcases.All["cab-juniper-left"](game);
        var cabin = game.Find<CabinView>()!;
        foreach (var pane in cabin.Glass.Panes) pane.Rain = 1;
        cabin.LowerWindows(.45f, 390);
    }

    [Showcase("effects")]
    static void Effects(GameHost game)
    {
        game.Add(new Thing("Floor", Floor.Round(60)));
        var truck = new ModelView(Fleet.Get("juniper"));
        game.Add(new Thing("Truck", truck) { Position = new(0, 0, 3) });
        foreach (var lamp in new[] { Slot.Head, Slot.Tail, Slot.Marker, Slot.Left, Slot.Right }) truck[lamp].Glow = 1;
        Add("Beam", new Beam { Angle = 32 }, new(0, 1, 6.3f), new(4, 0, 0));
        Add("Exhaust", new Particles { Rate = 30, Size = .12f, Growth = .8f, Life = (.9f, 1.8f), Speed = 1.6f, Rise = .5f, Colour = new(.5f), Density = .35f }, new(1.1f, 4.2f, 0), new(-90, 0, 0));
        Add("Dust", new Particles { Rate = 50, Size = .3f, Growth = 1.2f, Life = (1, 2.6f), Speed = (.3f, 1.2f), Opening = 80, Colour = new(.86f, .74f, .56f), Density = .25f }, new(-6, .2f, 0), new(-90, 0, 0));
        Add("Sparks", new Particles
        {
            Shape = ParticleShape.Streak, Rate = 400, Size = .016f, Life = (.25f, .8f), Speed = (1.5f, 5), Opening = 55, Colour = new(1.9f, 1.5f, .9f), Density = 1, Rise = -9.8f, Drag = .3f,
        }, new(4.5f, .8f, 1), new(-70, 0, 0));
        Add("Pool of light", new Decal(7, 5) { IsLight = true, Colour = new(1, .88f, .65f), Strength = .6f }, new(7, .02f, 5), default);
        Add("Stain", new Decal(2.4f, 1.6f) { Colour = new(.05f), Strength = .8f }, new(4.5f, .02f, 7), default);
        Add("Eye", new Camera { FieldOfView = 50 }, new(9, 3.4f, 15), new(9, 212, 0));

        void Add(string name, Component component, Vector3 at, Vector3 angles) => game.Add(new Thing(name, component) { Position = at, Angles = angles });
    }
}
