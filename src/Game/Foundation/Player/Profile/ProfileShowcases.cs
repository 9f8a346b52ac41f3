/*
 * Stages the profile popup for the showcases, with the same made-up player each time. Somebody
 * runs the menu showcase first, because the player data and the popup it then uses have to exist,
 * and each showcase goes on from the popup it returns.
 */
namespace Roadmirth.Game.Foundation;

/// The player as others know him.
static class ProfileShowcases
{
    static PlayerProfilePopup Somebody(GameHost game)
    {
        Showcases.All["menu"](game);
        var player = PlayerDataManager.Instance!.PlayerData;
        (player.playerName, player.missionsCompleted, player.totalMissionLength, player.coinsEarned, player.coinsSpent) = ("Rosalind", 41, 32_400, 214_300, 188_000);
        (player.profile.currentLevel, player.profile.currentXP, player.profile.totalDistanceDriven, player.profile.currentTitle) = (6, 640, 3_482_000, "Skilled Driver");
        var profile = game.Find<PlayerProfilePopup>()!;
        // Called after the player's fields are filled in, so that the header is drawn from the new
        // figures and not the menu's.
        profile.RefreshHomeHeader();
        game.Run(.5);
        return profile;
    }

    [Showcase("profile")]
    static void Profile(GameHost game) => Somebody(game).Show(PlayerDataManager.Instance!.PlayerData);

    [Showcase("profile-more")]
    static void More(GameHost game)
    {
        var profile = Somebody(game);
        profile.Show(PlayerDataManager.Instance!.PlayerData);
        profile.ToggleExpanded();
    }

    [Showcase("profile-faces")]
    static void Faces(GameHost game) => Somebody(game).OpenEdit();
}
