using Roadmirth.Costs;

// What the engine itself costs, without any game: `dotnet run -c Release --project tools/Costs`.
// With names, only those: runtime physics screen sound.

foreach (var (name, print) in new (string, Action)[] { ("runtime", RuntimeCosts.Print), ("physics", PhysicsCosts.Print), ("screen", ScreenCosts.Print), ("sound", SoundCosts.Print) })
    if (args.Length == 0 || args.Contains(name)) print();
