/*
 * Keeps the texts, each fetched by its key, in static fields that are filled once; CheckpostUI and
 * CheckpostTrigger both take their words about papers from here.
 */
namespace Roadmirth.Game.Props;

/// The words of bars, scales and tolls.
static class P
{
    public static readonly Words
        Papers = Words.Of("papers.ask"), PapersWhy = Words.Of("papers.ask.why"), Show = Words.Of("papers.show"), Checking = Words.Of("papers.checking"), Known = Words.Of("papers.known"),
        Driver = Words.Of("papers.driver"), Truck = Words.Of("papers.truck"), Load = Words.Of("papers.load"), Goal = Words.Of("papers.goal"),
        Toll = Words.Of("toll.here"), TollWhy = Words.Of("toll.here.why"),
        Scales = Words.Of("scales.here"), ScalesWhy = Words.Of("scales.here.why");
}
