using Roadmirth.Models.Creatures;

namespace Roadmirth.World;

/// Two, three or four who are at something with each other.
sealed partial class Folk
{
    /// Two talk, and a third drinks his tea with them.
    public static void Gather(Pieces pieces, Vector3 middle, double heading)
    {
        const double near = .72;
        var around = new Pose(middle.X, middle.Z, middle.Y, heading);
        Talk(pieces, around.Beside(-near, 0).At, around.Beside(near, .2).At, heading + 90);
        Put(pieces, "DrinkingTea", around.Beside(.1, near).At, heading + 180);
    }

    /// Somebody sings to two who have stopped arm in arm.
    static void Perform(Pieces pieces, Vector3 middle, double heading, int number)
    {
        const double near = .95;
        var around = new Pose(middle.X, middle.Z, middle.Y, heading);
        pieces.PutPerson(around.Beside(0, -near).At, heading, new(Figures.Hosts[0], number, "Playing"));
        Befriend(pieces, around.Beside(0, near).At, heading + 170);
    }

    /// A child strokes the dog that somebody has with him.
    static void Stroke(Pieces pieces, Vector3 owner, double heading, int number)
    {
        const float ahead = .98f, aside = -.42f; // he has it on his left
        pieces.PutPerson(owner + Vector3.Transform(new(aside, 0, ahead), Actor.Facing(heading)), heading + 180, new(Figures.Children[number % Figures.Children.Length], number, "Stroking"));
    }

    /// Side by side they look that way, an arm round each other.
    static void Befriend(Pieces pieces, Vector3 middle, double heading)
    {
        const double half = .235;
        var (at, pair) = (new Pose(middle.X, middle.Z, middle.Y, heading), (int)(middle.X * 31 + middle.Z * 17) | 1);
        Put(pieces, "Befriended", at.Beside(half, 0).At, heading, pair);
        Put(pieces, "Befriending", at.Beside(-half, 0).At, heading, pair);
    }

    static void Talk(Pieces pieces, Vector3 here, Vector3 there, double heading)
    {
        int pair = (int)(here.X * 31 + here.Z * 17) | 1;
        Put(pieces, "Talking", here, heading, pair);
        Put(pieces, "Listening", there, heading + 180, pair);
    }
}
