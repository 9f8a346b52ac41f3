/*
 * Builds one small scene for each picture that a job card may show, under the name by which
 * JobPictures looks it up. Each pairs trailers with loads and skins and returns the scenes as
 * actions, not yet run. Running one of All calls Show, which has Put set up the trailer and then
 * aims a camera at it.
 */
using Roadmirth.Models;

namespace Roadmirth.Game.Jobs;

/// Trailers as they are photographed for the job cards: each with its load, or in its owner's colours.
public static class JobPortraits
{
    /// <summary>
    /// All three are in degrees; Show turns them into radians.
    /// </summary>
    const float lens = 17, turned = 32, above = 9;

    [Showcase("job-picture")]
    public static Dictionary<string, Action<GameHost>> All => Each(Show);

    /// Whatever a card may show.
    internal static Dictionary<string, Action<GameHost>> Each(Action<GameHost, string, string, TrailerSkinDefinitionSO?> show)
    {
        var (all, tables) = (new Dictionary<string, Action<GameHost>>(), Content.Only<TrailerTables>());
        foreach (var trailer in tables.Trailers)
            foreach (var cargo in Content.Only<CargoTables>().CargoDetails)
            {
                if (cargo.GetTrailerPreviewIcon(trailer.trailerID) is not { } name) continue;
                all[name] = game => show(game, trailer.trailerID, cargo.cargoID, null);
                // a scheme for one kind of trailer covers its sides, and no load hides them
                foreach (var skin in tables.Skins.Where(skin => skin.isCompanySpecific && skin.compatibleTrailerIDs is [var only] && only == trailer.trailerID))
                    all[JobPictures.Painted(name, skin.skinId)] = game => show(game, trailer.trailerID, cargo.cargoID, skin);
            }
        // compatibleTrailerIDs must hold at least one entry here, as its first is taken.
        foreach (var skin in tables.Skins) if (skin.previewIcon != "") all[skin.previewIcon] = game => show(game, skin.compatibleTrailerIDs[0], "", skin);
        return all;
    }

    static void Show(GameHost game, string trailerID, string cargoID, TrailerSkinDefinitionSO? skin)
    {
        var model = Put(game, trailerID, cargoID, skin);
        // The fixed top of 4.1 keeps a tall load from shifting the middle.
        var (low, high) = (model.Min, model.Max with { Y = 4.1f });
        var middle = (low + high) / 2;
        var way = Vector3.Normalize(new(MathF.Cos(turned * MathF.PI / 180), MathF.Sin(above * MathF.PI / 180), MathF.Sin(turned * MathF.PI / 180)));
        // Half the length over the tangent of half the lens, then brought closer by 1.55: a length
        // of 14 gives 7 / 0.149 / 1.55, about 30.
        float far = (high.Z - low.Z) / 2 / MathF.Tan(lens * MathF.PI / 360) / 1.55f;
        game.Add(new Thing("Eye", new Camera { FieldOfView = lens, Far = 400 }) { Position = middle + way * far, Rotation = Turns.Looking(-way) });
    }

    /// Its pin above the middle of the ground.
    internal static Model Put(GameHost game, string trailerID, string cargoID, TrailerSkinDefinitionSO? skin)
    {
        var view = new ModelView(Fleet.Get(trailerID.Replace('-', ' ')));
        var trailer = game.Add(new Thing(trailerID, view));
        trailer.Add(new TrailerSkinApplier { targetRenderers = { view } });
        trailer.Get<TrailerSkinApplier>()!.ApplySkin(skin);
        // Each load is set on or off, so that only those of the wanted cargo show.
        foreach (var load in CargoVisuals.On(trailer, trailerID, view.Model)) load.cargoObject.Active = load.cargoID == cargoID;
        return view.Model;
    }
}
