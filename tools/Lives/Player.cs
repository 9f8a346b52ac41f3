namespace Roadmirth.Lives;

enum Choice { Good, BestPaid, Shortest, Longest, Recommended }

/// How somebody plays. What people do is assumed; what follows from it are the game's own rules.
sealed record Player(string Name)
{
    /// Against somebody who keeps to the signs, knows the way and meets no traffic.
    public double Slower { get; init; } = 1.1;
    /// A delivery: how often he bumps into something, and how often he really crashes, in metres a second.
    public double Bumps { get; init; } = .5;
    public double Crashes { get; init; } = .05;
    /// How broken his truck must be before he has it repaired.
    public double Minds { get; init; } = .1;
    /// With a lent truck he never looks at the tank, and pays for a full one where he stands.
    public bool RunsDry { get; init; }
    public double Tows { get; init; } = .02;
    public double GivesUp { get; init; } = .01;
    /// Of his deliveries he parks so many himself.
    public double Parks { get; init; } = .6;
    /// Hours a day.
    public double Evening { get; init; } = 1.5;
    /// Of his pay, for paint, parts and pets.
    public double Looks { get; init; } = .08;
    public bool DoesQuests { get; init; } = true;
    public bool BuysProperties { get; init; } = true;
    public bool WatchesFilms { get; init; }
    public bool TakesPresents { get; init; }
    public Choice Choice { get; init; }
    /// Drives this truck for ever, "" for lent ones, and buys nothing.
    public string? Only { get; init; }
    /// Where he begins.
    public int Level { get; init; } = 1;

    public static Player Careful { get; } = new("careful") { Slower = 1.25, Bumps = .3, Crashes = 0, Minds = .02, Tows = .005, GivesUp = 0, Parks = .9 };
    public static Player Average { get; } = new("average");
    public static Player Reckless { get; } = new("reckless") { Slower = .95, Bumps = 2, Crashes = .5, Minds = .25, Tows = .08, GivesUp = .04, Parks = .1 };

    public static Player Forgetful { get; } = Reckless with { Name = "never refuels", RunsDry = true };

    /// Besides driving and yards: choosing, loading, reading what he has earned.
    public double Pause(int deliveries) => 1 + deliveries switch { 0 => 5, 1 => 1.5, 2 => .5, _ => 0 };
}
