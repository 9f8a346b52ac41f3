/*
 * Fills a cliff with things made from templates: GenerateCliffModules sets them in the face,
 * GenerateDetails strews them over the strip at its foot. Both clear their last result, stop with
 * a warning if there is nothing to choose from, and otherwise walk the usable segments with one
 * seeded dice. Weighted entries of the assigned set or profile come first; the plain template
 * arrays serve when no entry is picked. Within a pass the draws form one sequence, so an added or
 * moved draw changes what is placed after it.
 */
namespace Roadmirth.World;

/// Rocks in the face, and stones and plants before it.
public sealed partial class RoadsideCliffGenerator
{
    List<RoadsideCliffTemplateEntry> ModuleEntries => Placed(cliffModuleSet)?.Get<CliffModuleSet>()?.Modules ?? [];
    RoadsideCliffScatterProfile? Scatter => Placed(scatterProfile)?.Get<RoadsideCliffScatterProfile>();

    public static bool HasValidTemplate(string[] templates) => templates.Any(static one => one != "");

    /// All with the same chance.
    public static bool TryPickFromTemplateArray(string[] templates, SeededDice dice, out string template)
    {
        // Empty slots go before the draw, so they take no share: of two names and one empty slot,
        // each name has a chance of one half. If nothing is left, no draw is spent.
        string[] given = [.. templates.Where(static one => one != "")];
        template = given.Length == 0 ? "" : given[dice.Index(given.Length)];
        return template != "";
    }

    static bool TryPick(List<RoadsideCliffTemplateEntry> entries, string[] plain, SeededDice dice, out RoadsideCliffTemplateEntry? entry, out string template)
    {
        bool isEntry = RoadsideCliffTemplateEntry.TryPickWeighted(entries, dice, out entry);
        template = entry?.Template ?? "";
        return isEntry || TryPickFromTemplateArray(plain, dice, out template);
    }

    void GenerateCliffModules(CliffPath path)
    {
        Clear(generatedModulesObjectName);
        var entries = ModuleEntries;
        if (!RoadsideCliffTemplateEntry.HasValidEntries(entries) && !HasValidTemplate(cliffModuleTemplates))
        {
            Warn("Spawn Cliff Modules is enabled, but no valid cliff module templates or module set entries are assigned.");
            return;
        }
        var container = EnsureGeneratedContainer(generatedModulesObjectName);
        // The details have a dice of their own with another offset, so changes to the modules
        // don't shift them.
        var dice = new SeededDice(randomSeed + 31);
        for (int k = 0; k < path.Segments; k++)
        {
            if (!path.CanGenerateSegment(k)) continue;
            float length = path.GetSegmentLength(k);
            // 10 m at a spacing of 3 gives 3 columns of 3.33 m each. A segment shorter than the
            // spacing still gets one.
            int columns = Math.Max(1, (int)(length / moduleSpacing));
            for (int c = 0; c < columns; c++)
            {
                // Each column stays within its own share of the segment: the first of three lands
                // between .05 and .28.
                float t = Math.Clamp((c + .5f + dice.PickRange(new(-.35f, .35f))) / columns, 0, 1);
                for (int r = 0; r < moduleRows; r++)
                {
                    if (!TryPick(entries, cliffModuleTemplates, dice, out var entry, out var template)) continue;
                    var sample = path.BuildSample(k, t, path.Starts[k] + length * t);
                    // Two rows between .08 and .95 lie at about .30 and .73, while a single row
                    // draws from the whole range. The next line then shifts either by up to .1 and
                    // keeps it between foot and edge.
                    float height = moduleRows == 1 ? dice.PickRange(new(minModuleHeight, maxModuleHeight)) : float.Lerp(minModuleHeight, maxModuleHeight, (r + .5f) / moduleRows);
                    height = Math.Clamp(height + dice.PickRange(new(-.1f, .1f)), 0, 1);
                    var facing = Turns.Looking(-sample.Side);
                    Vector3 offset, scale;
                    Quaternion turn;
                    // A tuple is evaluated from left to right, so offset, turn and scale are drawn
                    // in that order.
                    if (entry != null) (offset, turn, scale) = (entry.PickWorldOffset(dice, sample.Side), entry.PickRotation(dice, facing), entry.PickUniformScale(dice));
                    else
                    {
                        offset = sample.Side * dice.PickRange(new(-.2f, .2f));
                        float pitch = dice.PickRange(modulePitchRange), yaw = dice.PickRange(moduleYawRange), roll = dice.PickRange(moduleRollRange);
                        (turn, scale) = (facing * Turns.Of(pitch, yaw, roll), new(Math.Max(.01f, dice.PickRange(moduleUniformScaleRange))));
                    }
                    // The side points into the hill, so taking the face offset off moves the rock
                    // towards the road. Height is measured on the straight line from foot to edge,
                    // without the bend and noise of the mesh.
                    Put(container, template, $"{template}_{k:00}_{c:00}_{r:00}", Vector3.Lerp(sample.CliffBase, sample.CliffTop, height) - sample.Side * moduleFaceOffset + offset, turn, scale);
                }
            }
        }
    }

    void GenerateDetails(CliffPath path)
    {
        Clear(generatedDetailsObjectName);
        var scatter = Scatter;
        var entries = scatter?.DetailTemplates ?? [];
        if (!RoadsideCliffTemplateEntry.HasValidEntries(entries) && !HasValidTemplate(detailTemplates))
        {
            Warn("Spawn Details is enabled, but no valid detail templates or scatter profile entries are assigned.");
            return;
        }
        var container = EnsureGeneratedContainer(generatedDetailsObjectName);
        var dice = new SeededDice(randomSeed + 97);
        for (int k = 0; k < path.Segments; k++)
        {
            if (!path.CanGenerateSegment(k)) continue;
            float length = path.GetSegmentLength(k);
            // 25 m at 4 per ten metres gives 10, but 1 m gives .4 and so none. A scatter profile's
            // count goes before the cliff's own.
            int count = (int)MathF.Round(length / 10 * (scatter?.DetailCountPerTenMeters ?? detailCountPerTenMeters));
            for (int i = 0; i < count; i++)
            {
                if (!TryPick(entries, detailTemplates, dice, out var entry, out var template)) continue;
                float t = dice.PickRange(new(0, 1));
                var sample = path.BuildSample(k, t, path.Starts[k] + length * t);
                // 0 is the side of the strip nearest the road, 1 the foot of the cliff. With a
                // clearance of .2 and scree of 1.25, .5 lies .825 m from the path.
                float across = scatter?.PickNormalizedWidth(dice) ?? Math.Clamp(dice.PickRange(detailNormalizedWidthRange), 0, 1);
                Vector3 lift = Vector3.UnitY * screeHeightOffset, at = sample.PathPosition + sample.Side * (roadClearance + sample.ScreeWidth * across) + lift, up = Vector3.UnitY;
                // The hit replaces the lifted place, so the lift is added again. Without a hit the
                // stone keeps its computed place and stands upright.
                if ((scatter?.SnapToSurface ?? snapDetailsToSurface) && TryFindSurfaceHit(at + Vector3.UnitY * detailSnapRayHeight, detailSnapRayDistance, detailSurfaceMask, out var hit, out var normal)) (at, up) = (hit + lift, normal);
                var upright = Turns.Between(Vector3.UnitY, up);
                if (entry != null)
                {
                    // Added after the search for ground, so that an entry's offset counts from the
                    // surface found and isn't lost to it.
                    at += entry.PickWorldOffset(dice, sample.Side);
                    var turn = entry.PickRotation(dice, upright);
                    Put(container, template, $"{template}_{k:00}_{i:00}", at, turn, entry.PickUniformScale(dice));
                }
                else
                {
                    // In a product of quaternions the right one acts first: the stone turns about
                    // its own axis and is then tilted with the ground.
                    var turn = upright * Turns.Of(0, dice.PickRange(detailYawRange));
                    Put(container, template, $"{template}_{k:00}_{i:00}", at, turn, new(Math.Max(.01f, dice.PickRange(detailUniformScaleRange))));
                }
            }
        }
    }

    static void Put(Thing container, string template, string name, Vector3 at, Quaternion turn, Vector3 scale)
    {
        // It joins its container before it gets world values, so that these are set with the
        // parent already in place.
        var thing = container.Add(Templates.New(template, name));
        (thing.WorldPosition, thing.WorldRotation, thing.Scale) = (at, turn, scale);
    }
}
