/*
 * Carries the pieces of one broken object from the pool and back. Show dresses the pieces,
 * ResetPhysics lets them move and be hit, and Activate plays the sound and starts the wait. The
 * first touch by the player's truck or trailer goes from a DebrisPiece through its Touched signal
 * to Burst, which throws them all. When its lifetime is over it goes back to the pool, frozen but
 * still to be seen, and is hidden once nobody looks.
 */
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// The debris of one broken thing. It is in a truck's way until the first touch, then in nobody's, and lies still in the end.
public sealed class DisableRigidbody : Component
{
    static readonly uint playerLayer = Layers.Player.Mask | Layers.Trailer.Mask, always = Layers.Traffic.Mask | Layers.Debris.Mask;

    static readonly SoundClip burst = SoundClip.Get("sounds/sign-burst"), thud = SoundClip.Get("sounds/cargo-drop");

    readonly Group<DebrisPiece> rigidbodies = new();
    readonly SoundSource sound = new() { Spatial = 1, Near = 9, Far = 140, Group = SoundGroup.World };
    readonly int pieces;
    readonly float mass;
    bool isHeavy;
    Routine returnRoutine;

    /// Kilograms: of all pieces together.
    public DisableRigidbody(int pieces = 1, float mass = 25) => (this.pieces, this.mass) = (pieces, mass);

    public required string PoolKey { get; init; }
    /// Seconds until it lies still for good.
    public float lifetime { get; init; } = 12;

    protected override void OnCreated()
    {
        Thing.Add(sound);
        for (int i = 0; i < pieces; i++)
        {
            var piece = new DebrisPiece(mass / pieces);
            rigidbodies.Add(piece);
            Thing.Add(new Thing($"Piece {i}", piece) { Layer = Layers.Debris });
            piece.Touched.Listen(this, Burst);
        }
    }

    /// As it stood.
    public void Show(ReadOnlySpan<Fragment> fragments, float scale, bool isHeavy = false)
    {
        this.isHeavy = isHeavy;
        Thing.Scale = new(scale);
        int i = 0;
        foreach (var piece in rigidbodies)
        {
            // With 5 pieces and 3 fragments the last two pieces are hidden; fragments beyond the
            // number of pieces are not shown.
            piece.Thing.Active = i < fragments.Length;
            if (i < fragments.Length) piece.Show(fragments[i++]);
        }
    }

    /// <summary>
    /// Pieces are used again, so this also takes the player's layers, which an earlier Burst added,
    /// out of what they ignore.
    /// </summary>
    public void ResetPhysics()
    {
        foreach (var piece in rigidbodies) piece.Free();
        Ignore(always);
    }

    /// Whoever hits one piece sends all of them ahead of him, and drives on.
    void Burst(Vector3 push)
    {
        const float ahead = 1.15f, aside = .25f, up = .18f; // shares of his speed
        // Comes before the throw: with the player's layer ignored, OnCollision sends no more
        // touches, and one hit bursts it once.
        Ignore(always | playerLayer);
        float speed = push.Length();
        // At 20 m/s a piece gets 23 along the push, up to 5 either way on x and z, and .18 * (.2
        // to 1.8) * 20, so about .7 to 6.5, upwards.
        foreach (var piece in rigidbodies)
            piece.Fly(push * ahead + new Vector3(Any(aside), up * (1 + Any(.8f)), Any(aside)) * speed, new Vector3(Any(1), Any(1), Any(1)) * speed);

        float Any(float most) => Game.Random.Between(-most, most);
    }

    void Ignore(uint layers)
    {
        foreach (var piece in rigidbodies) piece.boxCollider.Ignores = layers;
    }

    public void Activate()
    {
        // The pool may hand it out while its last Lie still waits to hide it. Left running, that
        // one would switch off the new debris.
        returnRoutine.Stop();
        returnRoutine = Lie();
        if (isHeavy) sound.PlayOnce(thud);
        else if (pieces > 1) sound.PlayOnce(burst);
    }

    async Routine Lie()
    {
        const float looks = 3; // seconds
        await Seconds(lifetime);
        // Back in the pool before it is hidden, so it can be taken again even while in view.
        BrokenObjectPool.Instance?.Return(this);
        while (IsSeen) await Seconds(looks);
        Thing.Active = false; // somebody has cleared the road
    }

    bool IsSeen
    {
        get
        {
            const float near = 60, far = 350; // metres
            if (Game.Stage.Eye?.Thing is not { } eye) return true;
            var way = Thing.WorldPosition - eye.WorldPosition;
            // Within 60 m it counts as seen whichever way the eye looks; from there to 350 m only
            // if it is ahead. At 100 m behind, the dot product is negative and it may go.
            return way.Length() < near || way.Length() < far && Vector3.Dot(way, eye.Forward) > 0;
        }
    }

    public void FreezePhysics()
    {
        foreach (var piece in rigidbodies) piece.Freeze();
    }
}

/// One piece of it.
sealed class DebrisPiece(float mass) : Component
{
    /// Metres beside its middle: or a post would go on standing by itself.
    const float tips = .08f;
    readonly Body body = new() { Mass = mass };
    ModelView? view { get => field.IfAlive; set; }

    public Box boxCollider { get; } = new(1, 1, 1);
    /// By the player's rig, and how it moves.
    public Signal<Vector3> Touched { get; } = new();

    protected override void OnCreated()
    {
        Thing.Add(body);
        Thing.Add(boxCollider);
    }

    public void Show(Fragment fragment)
    {
        var model = Model.Of(fragment.Prop);
        (Thing.Position, Thing.Rotation) = (fragment.At, Quaternion.Identity);
        (boxCollider.Size, boxCollider.Centre) = (Vector3.Max(model.Max - model.Min, new(.04f)), (model.Min + model.Max) / 2);
        body.Centre = boxCollider.Centre + new Vector3(0, 0, tips);
        if (view == null) Thing.Add(view = new ModelView(model));
        else view.Model = model;
    }

    /// <summary>
    /// Speeds are cleared too, or a piece would start with those of its last flight.
    /// </summary>
    public void Free()
    {
        (body.IsKinematic, body.Collides) = (false, true);
        (body.Velocity, body.AngularVelocity) = (default, default);
    }

    public void Fly(Vector3 velocity, Vector3 spin) => (body.Velocity, body.AngularVelocity) = (velocity, spin);

    public void Freeze() => (body.IsKinematic, body.Collides) = (true, false);

    protected override void OnCollision(Collision hit)
    {
        if ((boxCollider.Ignores & Layers.Player.Mask) == 0 && (hit.Tag == VehicleFactory.Player || hit.Tag == VehicleFactory.Trailer)) Touched.Send(hit.Velocity);
    }
}
