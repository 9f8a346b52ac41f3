/*
 * Walks through a region's landmarks, has the fitting builder fill one or two meshes for each, and
 * hands these to pieces with the distance up to which each is shown. Most builders draw around
 * their own origin, so the pose is set before they run. A case that ends in break shares the
 * adding and the walls after the switch; one that ends in continue has to do for itself whatever
 * it needs of these. The colours and Arch are shared with the builders of the single regions.
 */
namespace Roadmirth.World;

/// The things one steers by. Each is seen from afar, so each is one mesh that never disappears.
static class Landmarks
{
    public static readonly Vector3 White = Hex(0xF6F1E6), Stone = Hex(0xA89E90), Slate = Hex(0x5B666F), Lit = Hex(0xFFC468), Gold = Hex(0xE8BE4A), Planks = Hex(0x8C6242);

    /// Metres: so close one sees cracks in rock.
    const float near = 240;
    /// Farther than anybody sees, but not endless: joined with what stands around, a lean thing would break into dashes.
    const float byItself = 1e9f;
    /// There a weak computer's pixels are as wide as a crane's beams: any thinner, its boom would be there and gone.
    const float lean = 600;
    /// Degrees.
    public const float ChurchTurn = 12;

    public static void Build(Pieces pieces, Layout region, GroundShape ground)
    {
        foreach (var mark in region.Record.Landmarks)
        {
            var foot = new Vector3((float)mark.X, (float)mark.Y, (float)mark.Z);
            // The recorded place, but put on the ground's surface; foot keeps the recorded height.
            var stands = foot with { Y = ground.Height(mark.X, mark.Z) };
            var mesh = Lit();
            // Inside Build this name means the function, not the colour. It is called a second
            // time where the plain mesh must be lit like the near one. The light functions receive
            // world positions, which is why stands is taken off first. Each turn of the loop has
            // its own mark and stands, so a light function kept for later still refers to the
            // right landmark.
            MeshBuilder Lit() => mark.Id switch
            {
                "Columns" => pieces.LitMesh(at => CanyonMarks.ColumnLight(at - stands)),
                "PaintedTank" => pieces.LitMesh(at => PaintedTank.Light((at.Y - stands.Y) / (float)mark.Height)),
                _ when CliffDwelling.Is(mark) => pieces.LitMesh(CliffDwelling.Light),
                _ => pieces.Mesh(.03f),
            };
            mesh.Pose = Matrix4x4.CreateTranslation(stands);
            MeshBuilder? plain = null; // from afar
            float tall = (float)mark.Height;
            // The last character of the region's Id keeps equal names apart: "1 Spire" is a
            // church, "4 Spire" a rock needle. MarkWalls.Block uses the same key, so a new
            // landmark needs a case in both.
            switch ($"{region.Record.Id[^1]} {mark.Id}")
            {
                // The turn is multiplied in front of the translation, so the church turns about
                // its own foot and not about the world's origin. MarkWalls uses the same
                // ChurchTurn.
                case "1 Spire": mesh.Pose = Matrix4x4.CreateRotationY(ChurchTurn * MathF.PI / 180) * mesh.Pose; ValleyMarks.Church(mesh, tall); break;
                case "1 Burner": ValleyMarks.Burner(pieces, mesh, tall, foot); break;
                case "1 Lookout": ValleyMarks.Lookout(mesh, tall); break;
                case "1 Waterfall" or "2 Waterfall" or "4 Waterfall": Waterfalls.Build(pieces, region, ground, mark); continue;
                case "2 Lighthouse": BayMarks.Lighthouse(pieces, mesh, tall, stands); break;
                case "2 Crane1" or "2 Crane2":
                    BayMarks.Crane(mesh, tall);
                    BayMarks.Rig(pieces, tall, stands);
                    // The same crane again with the same pose, but with a least thickness for its
                    // beams; it takes over beyond 600 m.
                    var stout = pieces.Mesh(.03f, hair: 1.1f);
                    stout.Pose = mesh.Pose;
                    BayMarks.Crane(stout, tall);
                    pieces.Add(Engine.Ground.Solid, [mesh, stout], [lean, byItself], shadow: true);
                    MarkWalls.Block(pieces, region, mark, stands);
                    continue;
                // Clears the translation set above, so nothing Pylon draws is moved to the mark's
                // foot.
                case "2 Pylon": mesh.Pose = Matrix4x4.Identity; BayMarks.Pylon(pieces, mesh, region, mark); break;
                case "2 Observatory": BayMarks.Observatory(mesh, tall); break;
                case "1 Chapel" or "2 Chapel" or "3 Chapel" or "2 Hermitage" or "2 Church" or "3 Church" or "4 Church": mesh.Pose = Matrix4x4.CreateFromQuaternion(Turns.Of(0, (float)mark.Heading)) * mesh.Pose; Chapel.Build(mesh, tall); break;
                case "3 Elevator":
                    // One scale for all three axes: a mark 60 m tall is drawn 1.25 times as large
                    // as the 48 m model. Name gets the same pose, or its letters would leave the
                    // walls.
                    mesh.Pose = Matrix4x4.CreateScale(tall / PlainsMarks.Elevated) * mesh.Pose;
                    PlainsMarks.Elevator(mesh);
                    PlainsMarks.Name(pieces, mesh.Pose);
                    break;
                case "3 WaterTower": PlainsMarks.WaterTower(mesh, tall); break;
                case "3 RedSilo": PlainsMarks.RedSilo(mesh, tall); break;
                case "4 Flare": CanyonMarks.Flare(pieces, mesh, tall, stands); break;
                case "4 Terrace":
                    plain = pieces.Mesh(.03f);
                    // Both meshes need the pose before Build runs, and it replaces the one made
                    // from stands, as the terrace follows the road's height.
                    mesh.Pose = plain.Pose = GorgeTerrace.Pose(region, mark);
                    GorgeTerrace.Build(pieces, mesh, plain, (float)mark.Heading);
                    break;
                case "4 PaintedTank":
                    plain = Lit();
                    plain.Pose = mesh.Pose;
                    PaintedTank.Build(pieces, mesh, plain, tall, stands);
                    break;
                case "4 Columns": CanyonMarks.Columns(pieces, mesh, tall, stands); break;
                case "4 Spire" or "4 Needle":
                    // Near and far versions share the seed, so the rock keeps its shape when one
                    // replaces the other.
                    int seed = mark.Id == "Spire" ? 5 : 9;
                    CanyonMarks.Needle(mesh, tall, seed, isNear: true);
                    plain = pieces.Mesh(.03f);
                    plain.Pose = mesh.Pose;
                    CanyonMarks.Needle(plain, tall, seed, isNear: false);
                    break;
                case "4 Arch":
                    var arch = new StoneArch(new(region.Record.Ground), region.RoadBy(foot).At, tall);
                    arch.Build(mesh, isNear: true);
                    arch.Build(plain = pieces.Mesh(.03f), isNear: false);
                    break;
                // The dam adds its own meshes, so only its walls are left to do here.
                case "4 Dam": new GorgeDam(ground, region.RoadBy(foot).At, mark).Build(pieces, near); MarkWalls.Block(pieces, region, mark, stands); continue;
                case var _ when CliffDwelling.Is(mark):
                    mesh.Pose = Matrix4x4.CreateFromQuaternion(Turns.Of(0, (float)mark.Heading)) * mesh.Pose;
                    plain = Lit();
                    plain.Pose = mesh.Pose;
                    CliffDwelling.Build(pieces, mesh, plain);
                    break;
                case "4 Sign": CanyonMarks.NeonArrow(pieces, mesh, tall, stands); break;
                // Draws no mesh and sets no walls; a turbine gets just its pulsing red lamp, 60.2
                // m above the recorded foot.
                default:
                    if (mark.Id.StartsWith("Turbine")) pieces.Halos.Add(new(foot + new Vector3(-3.6f, 60.2f, 0), 2.4f, 2.4f, new(1, .2f, .12f), 1, true) { Lamp = LampGroup.Sign, Pulses = true });
                    continue;
            }
            // Without a plain version the one mesh serves at any distance; with one, the detailed
            // mesh ends at 240 m.
            if (plain == null) pieces.Add(Engine.Ground.Solid, mesh, float.MaxValue, shadow: true);
            else pieces.Add(Engine.Ground.Solid, [mesh, plain], [near, float.MaxValue], shadow: true);
            MarkWalls.Block(pieces, region, mark, stands);
        }
    }

    /// A window with a round head: its foot's middle, half its width, its height.
    public static void Arch(MeshBuilder m, Vector3 towards, Vector3 along, Vector3 foot, float half, float high)
    {
        // Callers put the foot some .04 to .06 m in front of the wall, or the pane would lie in
        // the wall's own plane. For half .95 and high 3.6 the sides rise straight to 2.59, bend in
        // to .52 from the middle at 3.35 and meet at 3.6.
        Vector3 up = Vector3.UnitY * high, side = along * half;
        m.Shine = .8f;
        m.Face(towards, Lit * .8f, foot - side, foot + side, foot + side + up * .72f, foot + side * .55f + up * .93f, foot + up, foot - side * .55f + up * .93f, foot - side + up * .72f);
        m.Shine = 0;
    }
}
