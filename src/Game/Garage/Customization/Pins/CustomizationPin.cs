namespace Roadmirth.Game.Garage;

/// Shows a pin only while another category wears something with one of these tags.
public sealed record PinActivationCondition(string requiredCategoryId, params string[] requiredConditionTags);

/// A small button over the part of the truck that it changes.
public sealed class CustomizationPin : Layer
{
    const float size = 44;
    static readonly Skin look = new(Look.Ghost.Round(22).Rest with { Line = new(0xFFF6E6, .45f), LineWidth = 2, Shadow = new(4, 12, .35f) })
    {
        Hover = Look.Ghost.Rest with { Fill = Look.Asphalt4, Radius = 22, Line = Look.Cream, LineWidth = 2, Shadow = new(4, 12, .35f) },
        Pressed = Look.Ghost.Rest with { Fill = Look.Asphalt1, Radius = 22, Line = Look.Cream, LineWidth = 2, Scale = .95f },
    };
    readonly Node label;
    bool isAhead = true;

    /// Where its part is on the picture, from the upper left corner of its layer to the pin's own.
    public Vector2 Wanted { get; private set; }

    public required string categoryId { get; init; }
    /// Where another marker than the category's own is followed.
    public string anchorId { get; init; } = "";
    public GarageCameraMode cameraMode { get; init; } = GarageCameraMode.FreeOrbit;
    public PinActivationCondition? activationCondition { get; init; }
    public GarageViewMode visibleInView { get; init; }
    public CustomizationPinManager? manager { get => field.IfAlive; private set; }
    public Thing? resolvedWorldPoint { get => field.IfAlive; private set; }

    public string AnchorId => anchorId == "" ? categoryId : anchorId;
    public Thing? FocusPoint => resolvedWorldPoint;
    public bool HasCondition => activationCondition is { requiredConditionTags.Length: > 0 };
    /// Before the click is told.
    public Action? pressed { get; set; }

    public CustomizationPin(string icon, Words name)
    {
        Add(new Sign(icon, 22).Pin());
        Add(label = new Layer(new Text(name, new(14, 18, 700)).Whole()).Pad(10, 5).Looks(Look.Hud.Round(10)).Untouchable().Pin(top: size + 4));
        (Clicked, Focused, label.Visible) = (OnClick, static () => { }, false);
        this.Size(size, size).Looks(look);
        this.Poll(() => Canvas is { } canvas && (canvas.Hot == this || canvas.Keyboard && canvas.Focus == this), (_, isMeant) => label.Visible = isMeant);
    }

    void OnClick()
    {
        pressed?.Invoke();
        manager?.OnPinClicked(this);
    }

    public void Initialize(CustomizationPinManager mgr) => manager = mgr;
    public void SetResolvedWorldPoint(Thing? point) => resolvedWorldPoint = point;

    /// Over its part. Without one, or with the eye before it, nobody sees it or can press it.
    public void UpdatePosition(Camera camera)
    {
        var at = FocusPoint is { } point ? camera.ToWindow(point.WorldPosition) : default;
        if (isAhead != at.Z > 0) (isAhead, Alpha) = (at.Z > 0, at.Z > 0 ? 1 : 0);
        if (!isAhead || Canvas is not { } canvas || Parent is not { } around) return;
        Wanted = new Vector2(at.X, at.Y) / canvas.PixelsPerUnit - new Vector2(around.OnScreen.X + size / 2, around.OnScreen.Y + size / 2);
    }

    void Put(Vector2 at)
    {
        (float x, float y) = (MathF.Round(at.X), MathF.Round(at.Y));
        if (Place.X != x || Place.Y != y) this.Pin(start: x, top: y);
    }

    /// What lies beyond the picture waits at its edge, between the bars.
    Vector2 Within(Vector2 at)
    {
        const float edge = 12, above = 96, below = 64;
        return Vector2.Clamp(at, new(edge, above), Canvas!.Size - new Vector2(size + edge, size + below));
    }

    /// Pins that would lie on each other move apart, each by half of what is missing, and along the edge if they wait there.
    public static void Spread(IReadOnlyList<CustomizationPin> pins)
    {
        const float apart = size + 8;
        const int rounds = 12;
        Span<Vector2> at = stackalloc Vector2[pins.Count];
        for (int i = 0; i < pins.Count; i++) at[i] = pins[i].Wanted;
        for (int round = 0; round < rounds; round++)
        {
            for (int i = 0; i < pins.Count; i++)
                for (int k = i + 1; k < pins.Count; k++)
                {
                    if (!pins[i].IsSeen || !pins[k].IsSeen || Vector2.Distance(at[i], at[k]) is var gap && gap >= apart) continue;
                    var way = gap < 1 ? Vector2.UnitX : (at[k] - at[i]) / gap;
                    (at[i], at[k]) = (at[i] - way * ((apart - gap) / 2), at[k] + way * ((apart - gap) / 2));
                }
            for (int i = 0; i < pins.Count; i++) if (pins[i].IsSeen) at[i] = pins[i].Within(at[i]);
        }
        for (int i = 0; i < pins.Count; i++) if (pins[i].IsSeen) pins[i].Put(at[i]);
    }

    bool IsSeen => Visible && isAhead;
}
