namespace Roadmirth.Models.Creatures;

/// Eyes that dart about and go before the head, and ears of which now and then one turns to a sound by itself.
sealed class Senses(BodyRig rig)
{
    const float toSound = 30, ahead = .1f, inwards = 6; // degrees; seconds; eyes sit at the sides of a head, and still look at one thing
    static readonly Vector2 corner = new(9, 6); // of an eye, in degrees

    readonly (int Ear, int Pupil, int Side)[] sides = [.. Quadruped.Sides.Select(side => (rig.Channels[$"ear{side.Name}.yaw"][0], rig.Channels[$"eyesight{side.Name}.pitch"][0], (int)side.Sign))];
    Vector3 heard, heardSpeed;
    Vector2 glance, spot, look;
    int listening;
    float listensOn, staresOn;

    /// Open: how far its eyes are.
    public void Stir(Span<float> pose, float open, Chance dice, float seconds)
    {
        if ((listensOn -= seconds) < 0) (listensOn, listening) = (dice.Between(.6f, 3.2f), dice.Index(4)); // mostly to none
        heard = Approach.Softly(heard, new Vector3(listening == 0 ? 1 : 0, listening == 1 ? 1 : 0, 0) * open, ref heardSpeed, .13f, seconds);

        if ((staresOn -= seconds) < 0) (staresOn, spot) = (dice.Between(.4f, 2.2f), new(dice.Between(-8, 8), dice.Between(-4, 3)));
        var now = new Vector2(pose[BodyRig.LookYaw], pose[BodyRig.LookPitch]);
        var wanted = Vector2.Clamp(spot + (now - look) * (ahead / seconds), -corner, corner);
        look = now;
        glance += (wanted - glance) * Approach.Share(28, seconds);
        for (int i = 0; i < sides.Length; i++)
        {
            var (ear, pupil, side) = sides[i];
            pose[ear] += toSound * heard[i];
            pose[pupil] += glance.Y;
            pose[pupil + 1] += glance.X * side - inwards;
        }
    }
}
