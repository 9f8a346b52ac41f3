namespace Roadmirth.Simulation;

/// Nobody sees it: a bank beside the road may lift a wheel, but tips nobody over. A crash is stronger.
static class Outrigger
{
    /// What it turns the body with, in newton metres. Ground: which way is up for it; zero without any.
    public static Vector3 Turn(in BodyMotion motion, Vector3 ground, float mass)
    {
        const float free = .09f, firm = 60, calm = 12, most = 11; // sine of the lean; newton metres for each kilogram
        float lean = Vector3.Dot(Vector3.Cross(motion.Up, ground), motion.Forward), over = lean - Math.Clamp(lean, -free, free);
        if (over == 0) return default;
        return motion.Forward * (mass * Math.Clamp(firm * over - calm * Vector3.Dot(motion.Spin, motion.Forward), -most, most));
    }
}
