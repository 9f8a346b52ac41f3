/*
 * Builds the garage menu around a fresh player and works his profile page and its edit popup with
 * typed keys and clicks, then restarts on the same folder to see what was kept. The length of
 * names and the short form of amounts are checked on their own, without a game scene.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// Who the player is, at the top of the garage and on his own page.
public sealed class ProfileTests : GameTest
{
    PlayerData Player => PlayerDataManager.Instance!.PlayerData;

    PlayerProfilePopup Open()
    {
        FoundationObjects.AddTo(Game);
        Game.Add(new Thing("Garages", new GarageDatabase()));
        Player.missionsCompleted = 1;
        MenuScene.Build(Game.Scenes.Active);
        Game.Run(.5);
        return Game.Find<PlayerProfilePopup>()!;
    }

    /// <summary>
    /// Latin names take 3 to 16 characters, but two Chinese ones are enough. Spaces at the ends are
    /// cut off first, so three spaces are an empty name.
    /// </summary>
    [Theory]
    [InlineData("Al", false), InlineData("   ", false), InlineData("Rosa", true), InlineData("李雷", true), InlineData("李", false)]
    [InlineData("Sixteen letters!", true), InlineData("Seventeen letters", false)]
    public void A_name_has_a_length(string name, bool isValid) => Assert.Equal(isValid, PlayerProfileEditPopup.IsNameValid(name.Trim()));

    [Theory, InlineData(999, "999"), InlineData(1500, "1.5K"), InlineData(2_500_000, "2.5M"), InlineData(3_000_000_000, "3B")]
    public void Large_amounts_are_short(long dollars, string shown) => Assert.Equal(shown, ProfileFormats.FormatMoney(dollars));

    [Fact]
    public void A_new_name_and_face_are_typed_saved_at_once_and_there_the_next_day()
    {
        var profile = Open();
        profile.Show(Player);
        profile.OpenEdit();
        Game.Run(.3);
        Game.Input.Type("Al");
        Assert.False(profile.editPopup.SaveButton.Enabled);
        // Save refuses a short name by itself too, not only through its disabled button. The popup
        // stays open, and the next letters make Al into Alma.
        profile.editPopup.Save();
        Assert.True(profile.editPopup.IsOpen);
        Game.Input.Type("ma ");
        profile.editPopup.Avatars[4].Clicked!();
        Game.Input.Press(Scan.Enter);
        Game.Run(.3);
        Assert.False(profile.editPopup.IsOpen);
        Restart(Game.Folder);
        FoundationObjects.AddTo(Game);
        Assert.Equal(("Alma", "curls"), (Player.playerName, PlayerDataManager.Instance!.GetPlayerAvatar()));
    }

    [Fact]
    public void Money_in_the_header_counts_up_to_what_he_has()
    {
        var profile = Open();
        PlayerEconomyManager.Instance!.AddMoney(1000, notify: false, playSound: false);
        // The header lags behind the wallet: after .2 seconds it is still counting, and after .7
        // it has reached 2500 + 1000.
        Game.Run(.2);
        Assert.NotEqual("$3,500", Read());
        Game.Run(.5);
        Assert.Equal("$3,500", Read());

        string Read() => new Hands(profile.Header.Money.Canvas!).Read(profile.Header.Money);
    }
}
