using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Shell;

/// The lively one: a gamepad tumbles in, its cross pops up, and the second word lands so hard that both jump.
sealed class StudioLogoIntro : LogoIntro
{
    const float degree = MathF.PI / 180;

    readonly Node controller, plus;

    // Scales are those of the width and of the height. Tilting shows as lost width or height, as flat things do.
    readonly Track
        high = new(-55) { { 0, .44f, 0, Ease.OutCubic }, { 1, .28f, -5, new Swing(5, .45f) } },
        wide = new(.48f) { { 0, .34f, 1.12f, Ease.OutBack }, { .44f, .075f, .96f, Ease.OutQuad }, { .515f, .08f, 1.025f, Ease.OutQuad }, { .595f, .1f, 1, Ease.OutBack }, { 1.3f, .1f, 1.018f, Ease.OutQuad }, { 1.4f, .14f, 1, Ease.OutBack } },
        tall = new(.48f) { { 0, .34f, .92f, Ease.OutBack }, { .44f, .075f, 1.06f, Ease.OutQuad }, { .515f, .08f, .985f, Ease.OutQuad }, { .595f, .1f, 1, Ease.OutBack }, { 1.3f, .1f, 1.018f, Ease.OutQuad }, { 1.4f, .14f, 1, Ease.OutBack } },
        nods = new(20) { { 0, .42f, -7, Ease.OutCubic }, { .595f, .12f, 3, Ease.OutQuad }, { .715f, .15f, 0, Ease.OutBack } },
        yaws = new(-16) { { 0, .42f, 5, Ease.OutCubic }, { .595f, .12f, -2, Ease.OutQuad }, { .715f, .15f, 0, Ease.OutBack } },
        turns = new(28) { { 0, .42f, -8, Ease.OutCubic }, { .595f, .12f, 3, Ease.OutQuad }, { .715f, .15f, 0, Ease.OutBack }, { 1, .3f, 4, new Swing(5, .45f) } },
        plusSeen = new(0) { { .34f, .08f, 1, Ease.OutQuad } },
        plusSize = new(.1f) { { .34f, .24f, 1.3f, Ease.OutBack }, { .58f, .08f, .94f, Ease.OutQuad }, { .66f, .12f, 1, Ease.OutBack }, { 1.02f, .28f, .08f, new Swing(4, .5f) } },
        plusTurns = new(10) { { .34f, .22f, -9, Ease.OutCubic }, { .56f, .18f, 0, Ease.OutBack } },
        firstSeen = new(0) { { .67f, .16f, 1, Ease.OutQuad } },
        firstHigh = new(12) { { .67f, .26f, 0, Ease.OutCubic } },
        firstWide = new(.94f) { { .67f, .18f, 1.06f, Ease.OutCubic }, { .85f, .13f, 1, Ease.OutBack } },
        firstTall = new(1.05f) { { .67f, .18f, .94f, Ease.OutCubic }, { .85f, .13f, 1, Ease.OutBack } },
        secondSeen = new(0) { { .94f, .05f, 1, Ease.OutQuad } },
        secondHigh = new(-13) { { .94f, .17f, 0, Ease.OutExpo } },
        secondWide = new(.74f) { { .94f, .16f, 1.12f, Ease.OutBack }, { 1.1f, .07f, .97f, Ease.OutQuad }, { 1.17f, .12f, 1, Ease.OutBack } },
        secondTall = new(.74f) { { .94f, .16f, .9f, Ease.OutBack }, { 1.1f, .07f, 1.04f, Ease.OutQuad }, { 1.17f, .12f, 1, Ease.OutBack } };

    protected override float Length => 1.54f;
    protected override IReadOnlyList<(float, SFXType, float)> Sounds { get; } = [(0, SFXType.LogoWhoosh, .9f), (.36f, SFXType.LogoPop, .65f), (.95f, SFXType.LogoImpact, 1)];

    public StudioLogoIntro() => Add(new Row(12,
        new Layer(controller = new Sign("gamepad", 56), plus = new Cross().Size(15, 15).Pin(end: -3, top: 2)),
        new Row(9, First, Second)));

    protected override void Stand(float time)
    {
        Put(controller, high[time], wide[time] * MathF.Cos(yaws[time] * degree), tall[time] * MathF.Cos(nods[time] * degree), turns[time]);
        Put(plus, high[time], plusSize[time], plusSize[time], plusTurns[time], plusSeen[time]);
        Put(First, firstHigh[time], firstWide[time], firstTall[time], 0, firstSeen[time]);
        Put(Second, secondHigh[time], secondWide[time], secondTall[time], 0, secondSeen[time]);
    }

    static void Put(Node part, float down, float wide, float tall, float turned, float seen = 1) =>
        (part.Shift, part.Scale, part.Tall, part.Rotation, part.Alpha) = (new(0, down), wide, tall / wide, turned * degree, seen);

    /// Five pixels of an old game.
    sealed class Cross : Drawn
    {
        protected override void Draw(Pen pen)
        {
            float side = Place.Width / 3;
            foreach (var (x, y) in new[] { (1, 0), (0, 1), (1, 1), (2, 1), (1, 2) }) pen.Box(new(x * side, y * side, side, side), new() { Fill = Look.Road });
        }
    }
}
