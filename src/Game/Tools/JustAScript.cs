/*
 * Draws a list of five properties from fixed texts; nothing is read from the game. The showcase
 * adds a canvas of 1920 × 1080, hands it to the component and calls BuildUI, which opens a new
 * Root, and Root's constructor puts the screen together from the small static helpers.
 */
namespace Roadmirth.Game.Tools;

/// A first try at a screen of what the player owns, filled with made-up figures.
sealed class JustAScript : Component
{
    /// <summary>
    /// BuildUI opens its screens here without a check, so whoever makes the component must supply
    /// it.
    /// </summary>
    public required Canvas canvas { get; init; }

    [Showcase("properties-prototype")]
    static void Show(GameHost game) => game.Add(new JustAScript { canvas = game.Add(new CanvasView(1920, 1080)).Canvas }).BuildUI();

    /// Adds another one each time.
    [Command(Label = "Build")]
    public void BuildUI() => canvas.Open(new Root());

    sealed class Root : Screen
    {
        public Root()
        {
            Modal = false;
            var cards = new Column(20);
            for (int index = 0; index < 5; index++) cards.Add(CreateCard(index));
            Content = new Layer(
                CreateText("OWNED PROPERTIES", 50).Aligned(Align.Center).Pin(start: 30, top: 30, end: 30),
                new Row(40, CreateStat("TOTAL", "5").Grow(), CreateStat("INCOME", "$12,500").Grow()).Pin(start: 30, top: 110, end: 30),
                new Scroll(cards).Pin(start: 30, top: 198, end: 30, bottom: 30))
                .Looks(Filled(.06f, .07f, .09f, .95f));
        }
    }

    static Skin Filled(float red, float green, float blue, float opacity = 1) => new(new Paint { Fill = Color.Of(red, green, blue, opacity) });
    /// <summary>
    /// The line height follows the size: 50 gives 60.
    /// </summary>
    static Text CreateText(string text, int size) => new(text, new(size, size * 1.2f, 500));
    static Column CreateStat(string label, string value) => new(CreateText(label, 22).Aligned(Align.Center), CreateText(value, 30).Aligned(Align.Center));

    /// <summary>
    /// The index shows only in the name, from "Fuel Station 0" to "Fuel Station 4". The total of
    /// "5" in Root is plain text and has to be changed along with its loop.
    /// </summary>
    static Row CreateCard(int index) => new Row(20,
        new Layer().Width(220).Height(130).Looks(Filled(.25f, .25f, .25f)),
        new Column(5, CreateText($"Fuel Station {index}", 32), CreateText("Expected: $2000 - $5000", 24), CreateText("Daily: $3200", 24)))
        .Pad(15).AtLeast(height: 160).Looks(Filled(.12f, .14f, .18f));
}
