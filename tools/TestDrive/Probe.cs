using Roadmirth.Models;
namespace Roadmirth.TestDrive;
static class Probe
{
    public static void Run()
    {
        var rim = Rim.Of("heron");
        Console.WriteLine($"centre {rim.Centre} axis {rim.Axis}");
        foreach (bool rightOver in new[] { true, false }) {
        Console.WriteLine($"right over: {rightOver}; rows left clock, columns right clock");
        Console.Write("      "); for (int r = -105; r <= 135; r += 15) Console.Write($"{r,5}"); Console.WriteLine();
        for (int l = -135; l <= 105; l += 15)
        {
            Console.Write($"{l,5} ");
            for (int r = -105; r <= 135; r += 15)
            {
                bool crossed = l > r;
                float up = crossed ? 1 : 0, down = crossed ? -.5f : 0;
                var (a, b) = (DriverRig.Hold(false, l, rim, rightOver ? down : up), DriverRig.Hold(true, r, rim, rightOver ? up : down));
                var e = new Elbows();
                var lean = Lean(a.Wrist, b.Wrist);
                for (int i = 0; i < 3; i++) e.Place(lean, new(a.Wrist, a.Turn, !rightOver && crossed ? 1 : 0, false), new(b.Wrist, b.Turn, rightOver && crossed ? 1 : 0, false), 10);
                var d = ArmShape.Of(DriverRig.Shoulder(false) + lean, e.Left.Elbow, a.Wrist, a.Turn).DepthIn(ArmShape.Of(DriverRig.Shoulder(true) + lean, e.Right.Elbow, b.Wrist, b.Turn), out _);
                Console.Write($"{d * 100,5:0.0}");
            }
            Console.WriteLine();
        } }
        static Vector3 Lean(Vector3 l, Vector3 r)
        {
            float need = 0; var D = Vector3.Normalize(new(0, -.2f, 1));
            foreach (var (p, s) in new[] { (l, DriverRig.Shoulder(false)), (r, DriverRig.Shoulder(true)) })
            { var w = p - s; float al = Vector3.Dot(w, D), L = .97f * DriverRig.Length; need = Math.Max(need, al - MathF.Sqrt(Math.Max(0, L * L - (w.LengthSquared() - al * al)))); }
            return D * need;
        }
    }
}
