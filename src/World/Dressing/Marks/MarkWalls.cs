/*
 * Sets invisible boxes where a landmark's drawn shape would stop a truck. The key is the one
 * Landmarks.Build uses, and a key without a case sets nothing here. Box and Round place their
 * boxes around the foot, Gate beside the road, and three landmarks bring their own Block. The
 * measures repeat those in the drawing code, so they must change along with it.
 */
namespace Roadmirth.World;

/// What of the things one steers by stops a truck.
static class MarkWalls
{
    const float high = 20; // metres: nobody gets higher

    public static void Block(Pieces pieces, Layout region, Landmark mark, Vector3 foot)
    {
        float tall = (float)mark.Height;
        switch ($"{region.Record.Id[^1]} {mark.Id}")
        {
            // Tower and nave, each as wide as its plinth in ValleyMarks.Church: 6.4 + .5, and 15 +
            // .5 by 19 + .5 around z = 12.7.
            case "1 Spire": Box(0, 0, 6.9f, 6.9f, Landmarks.ChurchTurn); Box(0, 12.7f, 15.5f, 19.5f, Landmarks.ChurchTurn); break;
            // For r = 6.2 Round lays boxes of 11.47 by 4.77 m at 0, 45, 90 and 135 degrees. Their
            // corners meet in pairs 6.2 m out, which makes an octagon.
            case "1 Burner": Round(0, 0, 6.2f); break;
            case "1 Lookout": Box(0, 0, 6.4f, 6.4f); break;
            case "2 Lighthouse": Round(0, 0, 4.4f); Box(9, 2, 8, 6.5f); break;
            case "2 Crane1" or "2 Crane2": foreach (int x in (ReadOnlySpan<int>)[-1, 1]) foreach (int z in (ReadOnlySpan<int>)[-1, 1]) Box(x * 6.5f, z * 8.5f, 1.6f, 5); break;
            case "2 Observatory": Round(0, 0, 7.5f); Box(10.5f, 0, 9, 7); break;
            case "1 Chapel" or "2 Chapel" or "3 Chapel" or "2 Hermitage" or "2 Church" or "3 Church" or "4 Church": Box(0, 0, 11.4f, 21, (float)mark.Heading, under: 8); break;
            case "3 Elevator":
                float grown = tall / PlainsMarks.Elevated;
                // The depth reaches around the round bins: 5.6 + 2.5 m to either side.
                Box(0, 0, 26 * grown, 16.2f * grown);
                Box(-17 * grown, 0, 9 * grown, 10 * grown);
                break;
            case "3 WaterTower": Round(0, 0, 6.2f); break;
            case "3 RedSilo": Round(0, 0, 4.2f); break;
            case "4 Flare": Round(0, 0, 1.1f); break;
            case "4 Columns": for (int i = 0; i < 7; i++) Round((i - 3) * 6.2f, (i % 3 - 1) * 5, CanyonMarks.Column(i)); break;
            case "4 Spire" or "4 Needle": Round(0, tall * .015f, tall * .21f); break;
            case var _ when CliffDwelling.Is(mark): CliffDwelling.Block(pieces, foot, (float)mark.Heading); break;
            case "4 Terrace": GorgeTerrace.Block(pieces, region, mark); break;
            case "4 PaintedTank": Box(0, 0, 4.9f, 4.9f); break;
            case "4 Sign": Box(0, 0, 5.2f, .5f); break;
            case "4 Arch": Gate(14, 26, 19, 1.2f); break;
            case "4 Dam": GorgeDam.Block(pieces, region.RoadBy(foot).At, mark); break;
        }

        // The offset turns with the box. A larger under lowers the foot but not the top, which
        // stays at the lesser of tall and 20, minus 1.
        void Box(float x, float z, float wide, float deep, float turn = 0, float under = 1) =>
            pieces.Block(foot + Vector3.Transform(new(x, -under, z), Turns.Of(0, turn)), new(wide, Math.Min(tall, high) + under - 1, deep), turn);

        // four boxes whose corners lie on the circle
        void Round(float x, float z, float r) { for (int turn = 0; turn < 180; turn += 45) pieces.Block(foot + new Vector3(x, -1, z), new(r * 1.85f, Math.Min(tall, high), r * .77f), turn); }

        // on both sides of the road, which runs through; share: how much of its height stops
        void Gate(double from, float wide, float deep, float share)
        {
            // With from 14 and wide 26 each box is centred 27 m from the road's middle, which
            // leaves 14 m free on either side.
            var at = region.RoadBy(foot).At;
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) pieces.Block(at.Beside(side * (from + wide / 2), -12), new(wide, 12 + tall * share, deep), at.Heading);
        }
    }
}
