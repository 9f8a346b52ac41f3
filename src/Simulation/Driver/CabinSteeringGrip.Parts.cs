namespace Roadmirth.Simulation;

public sealed partial class CabinSteeringGrip
{
    /// Degrees, seconds, metres.
    public sealed record Settings
    {
        public float restClock { get; init; } = 90;
        public float regripTime { get; init; } = .42f;
        public float minimumRegripTime { get; init; } = .22f;
        public float fingerCloseLeadTime { get; init; } = .14f;
        /// Towards the shoulder, in the middle of a reach.
        public float lift { get; init; } = .08f;
        /// How far a hand steers beyond the top, and how far down.
        public float crossingAngle { get; init; } = 45;
        public float lowerGripAngle { get; init; } = 170;
        public float regripSafetyMargin { get; init; } = 35;
        public float settleTime { get; init; } = .75f;
        public SettleMode settleMode { get; init; }
        public float straightRange { get; init; } = 30;
        public float maxShoulderAdvance { get; init; } = .35f;
        /// What of it he gives back while no hand needs it, and how far down he goes with it.
        public float restShoulderRetraction { get; init; }
        public float shoulderDrop { get; init; } = .7f;

        // ---- Arm over arm ----

        public bool crossOverGrip { get; init; }
        public float crossHoldDown { get; init; } = 175;
        public float crossOverReach { get; init; } = 140;
        /// How far the holding hand pushes before the other grabs beyond the top, and where.
        public float crossPush { get; init; } = 120;
        public float crossGrab { get; init; } = 30;
        public float crossTime { get; init; } = 1;
        public float crossLift { get; init; } = .22f;
        /// The way back leads so far below the hub.
        public float returnDip { get; init; } = .12f;
    }

    public sealed class Hand(bool isRight)
    {
        public bool IsRight => isRight;
        /// 1 to the right, −1 to the left.
        public float Way => isRight ? 1 : -1;

        /// Of the wrist, seen from between his shoulders.
        public Vector3 Position { get; internal set; }
        public Quaternion Rotation { get; internal set; }
        public float Clock { get; internal set; }
        /// Where the wrist will be when it grips again.
        public Vector3 Lands { get; internal set; }
        /// Between two grips.
        public bool Moving { get; internal set; }
        public bool Open { get; internal set; }
        /// The rim runs through it.
        public bool Slides { get; internal set; }
        public bool CrossesOver => Moving && crossing;
        public bool ReturnsUnder => Moving && underReturn;
        /// How far its arm is the upper one, from 0 to 1.
        public float Over => Math.Max(0, elbowCross);

        internal float restClock, anchor, low, high, cooldown, from, to, goal, fromVelocity, progress, duration, pace = 1, elbowCross;
        internal bool crossing, underReturn, crossOver, crossAborted;
        internal Vector3 dipPoint, start, startSpeed, speed;
        internal Quaternion startTurn;
        internal (Vector3 At, Quaternion Turn) entry;

        /// On the wheel: the clock it would have with the wheel straight.
        internal void Reset(float grip)
        {
            (anchor, cooldown, elbowCross) = (grip, 0, 0);
            Moving = Open = Slides = false;
            Land();
        }

        internal void Land() => crossing = underReturn = crossOver = crossAborted = false;
    }
}
