/*
 * Changes the name, the avatar and the language through the game's own screens, then restarts the
 * game and checks all three. The values are read in the new process, so the test passes only if
 * the game has stored them. The language comes last because choosing it needs the main screen to
 * be idle again.
 */
using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: changes the player's name, avatar and language.</summary>
public sealed class ProfileTests : IDisposable
{
    readonly PlayedFarm _farm = new("profile");

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void PlayerChangesNameAvatarAndLanguage()
    {
        // At level 8, the player can already choose an avatar.
        _farm.RestartLater(minutes: 0, "profile.json");
        ChangeNameAndAvatar();
        ChooseLastLanguage();

        _farm.RestartLater(minutes: 1);
        _farm.TakePicture("restarted");
        Assert.Equal("Ada", Game.Ask(() => Status.InstanceReadonly.nickname));
        Assert.True(Game.Is(() => Status.InstanceReadonly.avatarId != GlobalConfigs.Instance.DefaultAvatar.itemId));
        Assert.Equal("Rus", Game.Ask(() => Locale.current!.isoCode));
    }

    public void Dispose() => _farm.Dispose();

    void ChangeNameAndAvatar()
    {
        Game.Click(() => MainScreen.Instance!.Part<AvatarView>());
        // The function returns null while another screen is on top, so the click waits for the
        // profile to open.
        Game.Click(() => Screens.Top is ProfileScreen card ? card.NameField : null);
        // The text field accepts letters only from the next frame on.
        Game.WaitForFrame();
        // Selects the old name first, so that typing replaces it instead of adding to it. The
        // delay is 60 milliseconds per key.
        Game.Control("key", "ctrl+a", "type", "--delay", "60", "Ada");
        // The avatar must differ from the default one, which the test checks after the restart.
        Game.Click(() => Screens.Parts<ProfileScreen.AvatarView>().Last(view => view.data.isAvailable));
        _farm.TakePicture("card");
        Game.Click(() => Screens.Top is ProfileScreen card ? card.ConfirmButton : null);
        Game.WaitUntil(() => Status.InstanceReadonly.nickname == "Ada" && Screens.IsIdle);
    }

    void ChooseLastLanguage()
    {
        Game.Click(() => MainScreen.Instance!.SettingsButton);
        Game.Click(() => Screens.Top is SettingsScreen settings ? settings.LanguageButton : null);
        // The test later expects "Rus", so Russian must remain the last item of this list.
        Game.Click(() => Screens.Parts<SettingsLangItemView>().LastOrDefault());
        _farm.TakePicture("language");
        Game.Click(() => Screens.Top is SettingsLangScreen languages ? languages.ApplyButton : null);
        Game.WaitUntil(() => Screens.Top is SettingsScreen);
        _farm.TakePicture("russian");
    }
}
