/*
 * Runs a pet that waits by the road until it is petted, taken along or gone. OnUpdate measures how
 * far the player is and, once phaseEnd has passed and no routine runs in busy, picks the next
 * motion. Pet and GoToTruck step in by starting a routine there, which holds the ordinary motions
 * back. Leaves and Shrink both end in Vanish, which sets Gone. Init has to come before OnCreated,
 * since the map icon is built from the id.
 */
using Roadmirth.Models.Creatures;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Companions;

/// How much a petting brought: the bond before and after.
public readonly record struct PettedPet(WorldPet Pet, int Before, int After);

/// A pet beside the road. It sits, looks around, calls the player from afar, and enjoys to be petted. Afterwards it stays until
/// he has left, or goes to his truck.
public sealed partial class WorldPet : Component
{
    /// <summary>
    /// The order counts: comparisons with Leaving split the phases in which it still acts from
    /// those in which it is on its way out or gone.
    /// </summary>
    public enum Phase { Sitting = 0, Barking = 1, Petting = 2, Leaving = 3, Gone = 4 }

    sealed class Shared
    {
        public Group<WorldPet> Active { get; } = new();
        public Signal<PettedPet> Petted { get; } = new();
    }

    static Shared All => GameHost.State<Shared>();
    /// Those that are there now.
    public static Group<WorldPet> Active => All.Active;
    public static Signal<PettedPet> OnPetted => All.Petted;

    const float least = .2f, eyes = 1.7f, watches = 45; // seconds; metres

    public float petDistance { get; init; } = 2.6f;
    /// Can be petted again after a pause.
    public bool petAgain { get; init; }
    public float petAgainDelay { get; init; } = 2;
    public float barkRange { get; init; } = 80;
    public float barkMinDistance { get; init; } = 7;
    public Between barkPause { get; init; } = (5, 10);
    public float mapIconRange { get; init; } = 300;
    public float goneDistance { get; init; } = 60;
    public float goToTruckTime { get; init; } = .45f;
    public float fade { get; init; } = .25f;
    public Func<Vector3, float>? LampLight { get; init; }

    Animator animator = null!;
    Thing mapIcon = null!;
    Routine busy;
    /// <summary>
    /// Points in time on Clock.Now, not durations.
    /// </summary>
    double phaseEnd, nextBark, petAgainAt;
    int idleCycles;

    public string PetId { get; private set; } = "";
    public Phase State { get; private set; }
    public bool Petted { get; private set; }
    /// The motion that was begun last.
    public string Current { get; private set; } = "";
    Life? life { get => field.IfAlive; set; }
    BodyView? body { get => field.IfAlive; set; }

    public bool Finished => State == Phase.Gone;
    /// <summary>
    /// Petted blocks a second petting until Leaves clears it, which happens only with petAgain and
    /// while the pet isn't unlocked.
    /// </summary>
    public bool CanPet => !Petted && State is Phase.Sitting or Phase.Barking && !CompanionManager.IsUnlocked(PetId);
    /// Until the next drive.
    public bool HadEnough => Petted && !petAgain && State < Phase.Leaving && !CompanionManager.IsUnlocked(PetId);
    /// <summary>
    /// Grows with the pet's length: at scale 1 it is 2.6 + .64 = 3.24 metres.
    /// </summary>
    public float PetRange => petDistance + .64f * Thing.Scale.Z;
    public Vector3 HeadPosition => life?.Head ?? Thing.WorldPosition + new Vector3(0, .7f * Thing.Scale.Y, 0);
    /// <summary>
    /// Without a living body it counts as unseen.
    /// </summary>
    bool IsSeen => body is { Shown: >= 0 };

    /// Before it is added to its object.
    public void Init(string petId) => PetId = petId;

    /// <summary>
    /// Paw builds the marker's id from this and IsPaw recognises it by the same start, so both must
    /// keep using it.
    /// </summary>
    const string paw = "CompanionPet_";

    public static bool IsPaw(MapMarker place) => place.MapId.StartsWith(paw, StringComparison.Ordinal);

    /// Marks on the map where one waits.
    public static MapMarker Paw(string petId, bool isUrgent) =>
        new() { Icon = "paw", Ink = Look.Road, IsFull = true, IsOnTop = true, IsUrgent = isUrgent, IsStop = true, MapId = paw + petId, Title = CompanionText.WaitsHere.With(CompanionManager.GetName(petId)) };

    protected override void OnCreated()
    {
        (animator, life, body) = (Thing.Get<Animator>()!, Thing.Get<Life>(), Thing.Get<BodyView>());
        (idleCycles, nextBark) = (2 + Game.Random.Index(3), Clock.Now + Game.Random.Between(1, 3));
        mapIcon = Thing.Add(new Thing("MapIcon", Paw(PetId, isUrgent: true)) { Active = false });
        Thing.Add(new Thing("Solid", new Capsule(.35f, .9f) { Centre = new(0, .45f, 0), Ignores = Props.ObjectInteractor.Rolling }) { Layer = Layers.Npc });
        (home, facing, dodge) = (Thing.Position, Thing.Rotation, new(Game));
        // Starts somewhere within the sitting motion, so that pets created together don't move in
        // step.
        Play(CompanionStates.Sit, Phase.Sitting, Game.Random.Share());
    }

    protected override void OnEnabled() => Active.Add(this);
    protected override void OnDisabled() => Active.Remove(this);

    protected override void OnUpdate()
    {
        // Without a player the distance is infinite: no icon, no look, no bark, and a petted pet
        // that may leave does so.
        float away = CompanionWorldSpawner.TryPlayerPosition(out var player) ? CompanionWorldSpawner.Flat(player, Thing.WorldPosition) : float.PositiveInfinity;
        mapIcon.Active = !Petted && State < Phase.Leaving && away < mapIconRange;
        if (LampLight != null && IsSeen && Game.Stage.Air.Lamps > 0) body!.LampLight = LampLight(Thing.Position + Vector3.UnitY);
        life?.LooksAt = State == Phase.Sitting && Current == CompanionStates.Sit && away < watches ? player + new Vector3(0, eyes, 0) : null;
        if (State >= Phase.Leaving || Leaps()) return;
        TurnTo(player, away);
        if (Petted && State != Phase.Petting && Leaves(away)) return;
        // When a motion has run out, a due bark comes first. Otherwise idleCycles counts down:
        // with 3 after looking around, it sits at 2, goes on sitting at 1 and looks around again
        // at 0.
        if (busy.IsRunning || Clock.Now < phaseEnd) return;
        if (away > barkMinDistance && away < barkRange && Clock.Now >= nextBark)
        {
            Play(CompanionStates.Bark, Phase.Barking);
            // Counted from the end of this bark, not from its start, so the pause lies wholly
            // between two barks.
            nextBark = phaseEnd + barkPause.Pick(Game.Random);
        }
        else if (State == Phase.Sitting && --idleCycles >= 1 && Current == CompanionStates.Sit) phaseEnd = Clock.Now + Length(Current);
        else if (idleCycles <= 0)
        {
            idleCycles = 2 + Game.Random.Index(3);
            Play(CompanionStates.LookAround, Phase.Sitting);
        }
        else Play(CompanionStates.Sit, Phase.Sitting);
    }

    /// Once petted it isn't there any more when he looks again.
    bool Leaves(float away)
    {
        bool isHis = CompanionManager.IsUnlocked(PetId);
        // One that may be petted again and isn't his yet doesn't vanish here; it only waits for
        // petAgainAt.
        if (petAgain && !isHis)
        {
            if (Clock.Now >= petAgainAt) Petted = false;
            return false;
        }
        // With goneDistance 60, a pet in sight stays up to 240 metres. Out of sight, one that
        // isn't his goes beyond 60 metres, and one that is his goes at once.
        if ((IsSeen || !isHis && away <= goneDistance) && away <= 4 * goneDistance) return false;
        Vanish();
        return true;
    }

    void Vanish()
    {
        State = Phase.Gone;
        Thing.Active = false;
    }

    // ---- Motions ----

    float Length(string state) => animator.Repertoire.Length(state) is > 0 and var length ? length : 2;

    void Cross(string state)
    {
        // Current changes only if the animator took the motion, whereas Play sets it either way.
        if (animator.CrossFade(state, fade)) Current = state;
    }

    void Play(string state, Phase phase, float from = 0)
    {
        (State, Current) = (phase, state);
        if (from > 0) animator.Play(state, from);
        else animator.CrossFade(state, fade);
        // Motions other than sitting end half a fade early, so the next one blends in before they
        // run out: 2 seconds with a fade of .25 give 1.875.
        phaseEnd = Clock.Now + (1 - from) * Length(state) - (state == CompanionStates.Sit ? 0 : fade / 2);
    }

    // ---- What his hand does ----

    public bool Pet()
    {
        if (!CanPet) return false;
        // Set before the routine starts, so a second call finds CanPet false and the bond grows
        // once.
        Petted = true;
        busy = BePetted();
        return true;
    }

    async Routine BePetted()
    {
        State = Phase.Petting;
        // The old bond must be read before AddBond raises it; listeners get both values before the
        // motion begins.
        int before = CompanionManager.GetBond(PetId), after = CompanionManager.AddBond(PetId, CompanionManager.BondPerPet, BondSource.Pet);
        OnPetted.Send(new(this, before, after));
        Cross(CompanionStates.Petted);
        await Seconds(Math.Max(least, Length(CompanionStates.Petted) - fade / 2));
        (petAgainAt, nextBark) = (Clock.Now + petAgainDelay, Math.Max(nextBark, Clock.Now + 2));
        Play(CompanionStates.Sit, Phase.Sitting);
    }

    /// He takes it along.
    public void GoToTruck()
    {
        if (State >= Phase.Leaving) return;
        Petted = true;
        // A petting still under way must end here, or its last step would set the phase back to
        // Sitting.
        busy.Stop();
        busy = Shrink();
    }

    async Routine Shrink()
    {
        State = Phase.Leaving;
        var size = Thing.Scale;
        for (float t = 0; t < goToTruckTime; t += Clock.Delta)
        {
            float share = t / goToTruckTime;
            // Swells to 1.08 of its size in the first quarter, then shrinks ever faster: at share
            // .625 it is 1.08 * .75 = .81. The floor keeps the scale above zero. A goToTruckTime
            // of 0 skips the loop, so nothing is divided by it.
            Thing.Scale = size * Math.Max(.001f, share < .25f ? 1 + .08f * 4 * share : 1.08f * (1 - MathF.Pow((share - .25f) / .75f, 2)));
            await NextFrame;
        }
        Vanish();
    }

    /// What lies below a place that was written down: ground, never a vehicle. Without any the place itself.
    public static Vector3 Ground(Vector3 place) =>
        GameHost.Current.Physics.Ray(place + new Vector3(0, 2, 0), -Vector3.UnitY, 8, out var hit, Layers.Ground) ? hit.Point : place;
}
