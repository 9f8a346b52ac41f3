/*
 * Finds places for plants and puts them there, either scattered over the whole area or crowded
 * into patches around centres from BuildPatchCenters. Both ways go through TryPlant, which looks
 * for the ground below a point, checks it and makes the plant. Accepted ground points collect in
 * spawnedPositions, against which later ones are checked for distance. Limits on attempts end the
 * loops when there is no more room, so fewer plants than wanted may come out.
 */
namespace Roadmirth.World;

/// Where plants may stand.
public sealed partial class VegetationPlanter
{
    Vector3 GetRandomLocalPointInArea()
    {
        float x = Chance.Between(-areaSize.X / 2, areaSize.X / 2);
        return new(x, 0, Chance.Between(-areaSize.Y / 2, areaSize.Y / 2));
    }

    bool IsInArea(Vector3 point) => MathF.Abs(point.X) <= areaSize.X / 2 && MathF.Abs(point.Z) <= areaSize.Y / 2;

    /// <summary>
    /// Goes on from the caller's count of attempts; a failed roll of spawnChance costs one as well.
    /// </summary>
    int GenerateScatterVegetation(Thing root, ref int attempts)
    {
        int made = 0;
        for (; attempts < maxAttempts && made < maxSpawnCount; attempts++)
            if (Chance.Share() <= spawnChance && TryPlant(root, GetRandomLocalPointInArea())) made++;
        return made;
    }

    List<PatchCenter> BuildPatchCenters(out int attempts)
    {
        var centres = new List<PatchCenter>();
        for (attempts = 0; centres.Count < patchCount && attempts < maxPatchPlacementAttempts; attempts++)
        {
            var at = GetRandomLocalPointInArea();
            // Distance between centres is measured flat, without height, as no ground has been
            // looked up yet.
            if (minDistanceBetweenPatches <= 0 || centres.TrueForAll(centre => PlaneMaths.XZDistance(centre.LocalPoint, at) >= minDistanceBetweenPatches))
                centres.Add(new(at, Chance.Between(patchRadiusRange.X, patchRadiusRange.Y)));
        }
        return centres;
    }

    int GeneratePatchVegetation(Thing root, List<PatchCenter> centres, ref int attempts)
    {
        int made = 0;
        foreach (var centre in centres)
        {
            // Both ends are included: a range of 5 to 12 adds 0 to 7 to 5.
            int wanted = (int)objectsPerPatchRange.X + Chance.Index((int)objectsPerPatchRange.Y - (int)objectsPerPatchRange.X + 1);
            // Tries are limited for each patch, while made is limited over all of them together.
            for (int placed = 0, tries = 0; placed < wanted && made < maxSpawnCount && tries < maxSpawnAttemptsPerPatch; tries++)
            {
                attempts++;
                if (Chance.Share() > spawnChance || !TryPlant(root, NearCentre(centre))) continue;
                placed++;
                made++;
            }
            if (made >= maxSpawnCount) break;
        }
        return made;
    }

    /// Crowded towards the middle.
    Vector3 NearCentre(PatchCenter centre)
    {
        var (sine, cosine) = MathF.SinCos(Chance.Between(0, MathF.Tau));
        // A bias of .5 would spread plants evenly; higher ones crowd them. With 2, a share of .5
        // lands at a quarter of the radius. Points may fall outside the area, which TryPlant turns
        // down.
        return centre.LocalPoint + new Vector3(cosine, 0, sine) * (centre.Radius * MathF.Pow(Chance.Share(), patchCenterBias));
    }

    bool TryPlant(Thing root, Vector3 localPoint)
    {
        if (!IsInArea(localPoint) || Land is not { } land) return false;
        // SpawnInstance has to come last, because it makes the plant and notes its position.
        return land.Find(Thing.ToWorld(localPoint) + Vector3.UnitY * raycastHeight, maxGroundSearchDistance, groundLayerMask, Thing, out var point, out var normal)
            && IsValidSpawnPoint(land, point, normal) && !IsTooCloseToExisting(point) && SpawnInstance(root, point, normal);
    }

    bool IsValidSpawnPoint(ILand land, Vector3 point, Vector3 normal)
    {
        // A zero normal can't be normalized and counts as level ground.
        float slope = normal == Vector3.Zero ? 0 : MathF.Acos(Math.Clamp(Vector3.Normalize(normal).Y, -1, 1)) * 180 / MathF.PI;
        return slope <= maxSlopeAngle && (!useHeightFilter || point.Y >= heightRange.X && point.Y <= heightRange.Y)
            && (avoidLayerMask.Length == 0 || avoidRadius <= 0 || !land.IsNear(point, avoidRadius, avoidLayerMask));
    }

    /// <summary>
    /// Straight distance in space, so plants on a steep slope may stand closer on the map than on
    /// level ground.
    /// </summary>
    bool IsTooCloseToExisting(Vector3 point) =>
        minDistanceBetweenInstances > 0 && spawnedPositions.Exists(other => Vector3.Distance(other, point) < minDistanceBetweenInstances);

    /// An empty entry costs the attempt.
    bool SpawnInstance(Thing root, Vector3 point, Vector3 normal)
    {
        string template = templates[Chance.Index(templates.Length)];
        if (template == "") return false;
        var turn = alignToGroundNormal ? Turns.Between(Vector3.UnitY, normal) : Quaternion.Identity;
        // Multiplied from the right, so the plant turns about its own axis and the tilt to the
        // ground stays as it is.
        if (randomYRotation) turn *= Turns.Of(0, Chance.Between(0, 360));
        var plant = root.Add(Templates.New(template));
        (plant.WorldPosition, plant.WorldRotation) = (point + normal * surfaceOffset, turn);
        plant.Scale = new(Chance.Between(randomScaleRange.X, randomScaleRange.Y));
        // The point on the ground, without surfaceOffset, to match what IsTooCloseToExisting is
        // given.
        spawnedPositions.Add(point);
        return true;
    }
}
