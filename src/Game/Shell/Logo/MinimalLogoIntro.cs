using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Shell;

/// The calm one: two squares touch and part again.
sealed class MinimalLogoIntro : LogoIntro
{
    const float meet = .52f;
    static readonly Skin light = new(new Paint { Fill = Look.Cream, Radius = 3 }), dark = new(new Paint { Fill = Look.Road, Radius = 3 });

    readonly Node squareLight, squareDark;
    readonly Track
        seen = new(0) { { 0, .3f, 1, Ease.OutSine } },
        apart = new(0) { { .325f, .14f, 3.5f, Ease.InOutSine }, { .465f, .055f, 4.25f, Ease.OutSine }, { meet + .025f, .2f, 0, Ease.InOutSine } };

    protected override float Length => 1;
    protected override IReadOnlyList<(float, SFXType, float)> Sounds { get; } = [(meet, SFXType.LogoPop, .6f)];

    public MinimalLogoIntro()
    {
        Node Square(Skin skin) => new Layer { Rotation = MathF.PI / 4 }.Size(17, 17).Looks(skin);
        Add(new Row(16, new Row(15, squareLight = Square(light), squareDark = Square(dark)), new Row(9, First, Second)));
    }

    protected override void Stand(float time)
    {
        Alpha = seen[time];
        (squareLight.Shift, squareDark.Shift) = (new(apart[time], 0), new(-apart[time], 0));
    }
}
