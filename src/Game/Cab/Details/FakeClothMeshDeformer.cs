/*
 * Bends one part of a model by moving its corners along a single axis. RecacheMesh swaps the stiff
 * part for a SoftPart and works out once, in places, what stays the same for a corner. After that
 * Sway gathers time, lets the lean spring follow the pushes, and has Bend set the corners anew
 * from their rest positions, so errors don't add up. Without a cloth, Sway only counts time.
 */
namespace Roadmirth.Game.Cab;

/// A tarp that looks like cloth: two waves run over it, more of them the faster it goes, and it leans as the truck speeds up,
/// brakes and turns. Its edges are held.
public sealed class FakeClothMeshDeformer : PushedAround
{
    public enum LocalAxis { X, Y, Z }

    public required ModelView Shown { get => field; init; }
    public required string Part { get; init; }

    public LocalAxis displacementAxis { get; init; } = LocalAxis.Y;
    public LocalAxis sideShapeAxis { get; init; } = LocalAxis.X;
    public LocalAxis forwardShapeAxis { get; init; } = LocalAxis.Z;

    // metres, waves across the whole tarp, radians a second
    public float baseWaveAmplitude { get; init; } = .025f;
    public float baseWaveFrequency { get; init; } = 2.4f;
    public float baseWaveSpeed { get; init; } = 1.6f;
    public float secondaryWaveAmplitude { get; init; } = .01f;
    public float secondaryWaveFrequency { get; init; } = 4.1f;
    public float secondaryWaveSpeed { get; init; } = 2.3f;
    public Vector2 waveDirection { get; init; } = new(1, .45f);
    /// m/s, and the metres that such a wind adds.
    public float speedForMaxFlutter { get; init; } = 25;
    public float speedFlutterAmplitude { get; init; } = .02f;

    // metres for each m/s², or radian a second
    public float forwardAccelerationDisplacement { get; init; } = -.002f;
    public float sideAccelerationDisplacement { get; init; } = .002f;
    public float yawVelocityDisplacement { get; init; } = .01f;
    public float maxMovementDisplacement { get; init; } = .075f;
    public float springStrength { get; init; } = 32;
    public float damping { get; init; } = 8;

    public bool useEdgePinning { get; init; } = true;
    public LocalAxis edgePinAxisA { get; init; } = LocalAxis.X;
    public LocalAxis edgePinAxisB { get; init; } = LocalAxis.Z;
    public float edgePinAmount { get; init; } = .8f;
    public float edgeFalloffPower { get; init; } = 1.4f;
    /// Seconds between two changes; 0 is every picture.
    public float updateInterval { get; init; }
    public bool recalculateNormals { get; init; }
    public int normalRecalculateEveryUpdates { get; init; } = 3;
    public float expandedBoundsPadding { get; init; } = .2f;
    public bool skipIfTooManyVertices { get; init; } = true;
    public int maxVertexCount { get; init; } = 1500;

    /// What a corner does never changes: how free it is, where in each wave, and how far it leans to each side.
    readonly record struct Place(float Freedom, float Primary, float Secondary, float Side, float Forward);

    /// <summary>
    /// Set together with places, whose index is the corner's number in the cloth; Bend relies on
    /// that.
    /// </summary>
    SoftPart? cloth;
    Place[] places = [];
    /// Metres: forward and to the side.
    Spring lean;
    float updateTimer;
    int updateCount;

    protected override bool IsSeen => cloth is { IsSeen: true };

    protected override void OnCreated() => RecacheMesh();
    protected override void OnDisabled() => cloth?.Rest();

    public void RecacheMesh()
    {
        // Does nothing once there is a cloth, since SoftPart.Of would add a second mesh to the
        // view. After a failed try it may be called again.
        if (cloth != null || Shown.Model.Joint(Part) is not (>= 0 and var joint)) return;
        int corners = Shown.Model.Levels[0].Pieces.Where(piece => piece.Joint == joint).Sum(piece => piece.Mesh.Corners);
        // Leaves before SoftPart.Of hides the stiff part, so a tarp with too many corners stays
        // visible and just doesn't move.
        if (skipIfTooManyVertices && corners > maxVertexCount)
        {
            Game.Log.Warn($"[FakeClothMeshDeformer] Skipped '{Thing.Name}' because mesh has {corners} vertices. Increase Max Vertex Count if needed.");
            return;
        }
        cloth = SoftPart.Of(Shown, Part);
        if (cloth == null) return;
        // One seed for the whole cloth: it shifts the waves from tarp to tarp without tearing
        // neighbouring corners apart.
        float seed = Game.Random.Between(0, 100);
        places = [.. Enumerable.Range(0, cloth.Count).Select(i => Find(cloth, cloth.At(i), seed))];
    }

    Place Find(SoftPart cloth, Vector3 at, float seed)
    {
        var way = waveDirection.LengthSquared() > 1e-4f ? Vector2.Normalize(waveDirection) : Vector2.UnitX;
        float side = Share(sideShapeAxis), forward = Share(forwardShapeAxis), freedom = 1;
        if (useEdgePinning)
        {
            // Twice the distance to the nearest edge: 0 there, 1 in the middle. With shares of .1
            // and .5 it is .2, which the power makes about .105, and a pin amount of .8 then
            // leaves a freedom of about .28. On the edge itself .2 remains.
            float edge = Math.Clamp(2 * Math.Min(Math.Min(Share(edgePinAxisA), 1 - Share(edgePinAxisA)), Math.Min(Share(edgePinAxisB), 1 - Share(edgePinAxisB))), 0, 1);
            freedom = float.Lerp(1, MathF.Pow(edge, edgeFalloffPower), Math.Clamp(edgePinAmount, 0, 1));
        }
        // Shares times frequency times a full turn give the phase in radians. The last two run
        // from −1 to 1, so a lean lifts one side, lowers the other and leaves the middle alone.
        return new(freedom, seed + Vector2.Dot(way, new(side, forward)) * baseWaveFrequency * MathF.Tau, seed * 1.37f + (side - forward) * secondaryWaveFrequency * MathF.Tau, 2 * side - 1, 2 * forward - 1);

        // how far along an axis: a flat cloth is in the middle
        float Share(LocalAxis axis)
        {
            float from = cloth.Min[(int)axis], wide = cloth.Max[(int)axis] - from;
            return wide > 1e-4f ? Math.Clamp((at[(int)axis] - from) / wide, 0, 1) : .5f;
        }
    }

    protected override void Sway(float seconds)
    {
        updateTimer += seconds;
        // Skipped time isn't lost: the spring gets all that was gathered since the last change,
        // not just this frame's.
        if (cloth == null || updateTimer < updateInterval) return;
        (seconds, updateTimer) = (updateTimer, 0);
        var most = new Vector2(maxMovementDisplacement);
        // Braking at 8 m/s² gives a Z of −8 and so a goal of .016 m, which raises the front and
        // lowers the back by that much, times the corner's freedom.
        var goal = new Vector2(Motion.Push.Z * forwardAccelerationDisplacement, Motion.Push.X * sideAccelerationDisplacement + Motion.Turning.Y * yawVelocityDisplacement);
        lean.Pull(Vector2.Clamp(goal, -most, most), springStrength, damping, seconds);
        // The goal is clamped already, but this spring swings a little past it.
        lean.Limit(most);
        Bend(cloth);
    }

    void Bend(SoftPart cloth)
    {
        // Forward and backward count alike. At 12.5 m/s it is .5, which makes the first wave .035
        // m high; a limit of 0 means no flutter instead of a division by zero.
        float flutter = speedForMaxFlutter > 0 ? Math.Clamp(Math.Abs(Motion.Velocity.Z) / speedForMaxFlutter, 0, 1) : 0;
        float high = Math.Max(0, baseWaveAmplitude + flutter * speedFlutterAmplitude), time = (float)(Clock.Now % 4096);
        var way = Vector3.Zero;
        way[(int)displacementAxis] = 1;
        for (int i = 0; i < places.Length; i++)
        {
            ref readonly var place = ref places[i];
            cloth.Move(i, cloth.At(i) + way * (place.Freedom * (high * MathF.Sin(place.Primary + time * baseWaveSpeed) + secondaryWaveAmplitude * MathF.Sin(place.Secondary + time * secondaryWaveSpeed)
                + lean.At.X * place.Forward + lean.At.Y * place.Side)));
        }
        // Counts only while normals are wanted. Smooth has to come before Done, which hands the
        // corners to the visible mesh.
        if (recalculateNormals && normalRecalculateEveryUpdates > 0 && ++updateCount >= normalRecalculateEveryUpdates)
        {
            updateCount = 0;
            cloth.Smooth();
        }
        cloth.Done();
    }

    /// The waves go on.
    protected override void Rest() => lean = default;

    /// <summary>
    /// Goes further than Rest, which clears the lean but leaves the corners where they are until
    /// the next Bend.
    /// </summary>
    public void ResetClothMotion()
    {
        lean = default;
        cloth?.Rest();
    }
}
