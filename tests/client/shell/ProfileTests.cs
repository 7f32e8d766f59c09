using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the citizen card, where players change their name and avatar, and the language setting.</summary>
public sealed class ProfileTests : GameTests
{
    [Fact]
    public void NameAvatarAndLanguageCanBeChanged()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = GlobalConfigs.Instance.AvatarsLevelRequired);
        // A new avatar flies to the avatar button on the main screen, which grows for a moment.
        DropSystem.Drop([ItemStack.Avatar(GameData.All<AvatarData>().First())], default(Vector3), skipWaiting: true);
        App.Until(() => Face!.Object.GetBelow<AvatarFace>()!.Object.Scale.X > 1);
        App.Until(() => !DropSystem.Active);

        App.Click(Face!.Rect);
        App.Advance(1);
        var card = (ProfileScreen)Top;
        App.Click(card.NameField.Rect);
        card.NameField.text = "";
        App.Type(" Ros<al>ie! ");
        App.Click(card.Avatars.Last().Rect);
        App.Click(card.ConfirmButton.Rect);
        App.Advance(1);
        Assert.Equal(("Rosalie", card.Avatars.Last().data.avatarData.itemId), (Status.InstanceReadonly.nickname, Status.InstanceReadonly.avatarId));

        App.Click(Face!.Rect);
        App.Advance(1);
        App.Click(card.Avatars.First().Rect);
        App.Click(card.ConfirmButton.Rect);
        App.Advance(1);
        Assert.Equal(("Rosalie", card.Avatars.First().data.avatarData.itemId), (Status.InstanceReadonly.nickname, Status.InstanceReadonly.avatarId));

        // If the player hides the avatar on the main screen, a sign at the city hall shows that the citizen card opens there.
        App.Click(Face!.Rect);
        App.Advance(1);
        App.Click(card.ShowOnHUD.Rect);
        card.Close();
        App.Advance(1);
        Assert.Null(Face);
        var hall = WorldController.Instance!.Home!.PlayerCity.GetSlot<CityHallEntityBehaviour>()!;
        Assert.NotNull(hall.ui.GetEntityTooltip<CityHallToolTip>());
        hall.Tap();
        App.Advance(1);
        Assert.IsType<ProfileScreen>(Top);
        Assert.Null(hall.ui.GetEntityTooltip<CityHallToolTip>());
        Top.Close();
        App.Advance(1);

        var english = Locale.current!;
        try
        {
            App.Await(ScreenController.Screen<SettingsScreen>().Show());
            App.Advance(1);
            App.Click(((SettingsScreen)Top).LanguageButton.Rect);
            App.Advance(1);
            var languages = (SettingsLangScreen)Top;
            App.Click(languages.Languages.Single(item => item.localeIso == "Rus").Rect);
            App.Click(languages.ApplyButton.Rect);
            App.Advance(1);
            Assert.Equal(("Rus", "Rus"), (Locale.current!.isoCode, Status.InstanceReadonly.langISO));
        }
        finally
        {
            Locale.SetLocale(english);
        }
    }

    static AvatarView? Face => MainScreen.Instance!.Part<AvatarView>() is { IsShown: true } face ? face : null;
}
