using System.Globalization;

namespace Roadmirth.Engine;

/// What the last picture cost: our own work, collecting and submitting, and the driver's.
public readonly record struct PictureCosts(int Triangles, int Draws, int Instances, double CollectMs, double SubmitMs, double DriverMs);

/// Shows in a corner what each frame costs, after F3.
public sealed class CostsView : Component
{
    const float Interval = .25f;
    public static readonly Control Toggle = new("Costs", [Scan.F3]) { Always = true };
    readonly CanvasView view = new() { Order = 10000, Enabled = false };
    readonly List<float> frames = [];
    readonly Lines lines = new();
    float since;


    protected override void OnCreated()
    {
        Thing.Add(view);
        view.Canvas.Open(lines);
        Game.Input[Toggle].Pressed.Listen(this, () => view.Enabled = !view.Enabled);
    }

    public void Show(bool isShown) => view.Enabled = isShown;

    protected override void OnUpdate()
    {
        if (!view.Enabled) return;
        frames.Add(Clock.RealDelta * 1000);
        if ((since += Clock.RealDelta) < Interval) return;
        since = 0;
        frames.Sort();
        float median = frames[frames.Count / 2], slowest = frames[^1];
        frames.Clear();
        var costs = Game.Stage.Costs;
        lines.Say(
            Numbers($"{median:0.0} ms a frame, slowest {slowest:0.0}"),
            Numbers($"picture {costs.CollectMs + costs.SubmitMs:0.00} ms own work, {costs.DriverMs:0.0} driver"),
            Numbers($"{costs.Triangles:N0} triangles, {costs.Draws:N0} draws, {costs.Instances:N0} instances"));
    }

    static string Numbers(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);

    sealed class Lines : Screen
    {
        readonly Text[] texts = [new Text("").OnWorld(), new Text("").OnWorld(), new Text("").OnWorld()];

        public Lines()
        {
            Modal = false;
            TakesInput = false;
            Content = new Layer(new Column(2, texts).Pin(start: 24, top: 84));
        }

        public void Say(params string[] all)
        {
            for (int i = 0; i < texts.Length; i++) texts[i].Words = all[i];
        }
    }
}
