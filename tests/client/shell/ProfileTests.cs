using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the citizen card, where players change their name and avatar, and the avatar on the main screen.</summary>
public sealed class ProfileTests : GameTests
{
    public ProfileTests() => Game.RestartLater(Duration.Zero, wallet => wallet.level = GlobalConfigs.Instance.AvatarsLevelRequired);

    /// <summary>The button with the player's avatar on the main screen. It opens the citizen card. Null if the player has hidden it.</summary>
    static AvatarView? AvatarButton => MainScreen.Instance!.Part<AvatarView>() is { IsShown: true } button ? button : null;

    [Fact]
    public void NewAvatarFliesToTheAvatarButton()
    {
        DropSystem.Drop([ItemStack.Avatar(GameData.All<AvatarData>().First())], default(Vector3), skipWaiting: true);
        // The button grows for a moment when the avatar arrives.
        App.Until(() => AvatarButton!.Object.GetBelow<AvatarFace>()!.Object.Scale.X > 1);
        App.Until(() => !DropSystem.Active);
    }

    [Fact]
    public void NameAndAvatarAreSavedWhenTheCardCloses()
    {
        var card = OpenCard();
        App.Click(card.NameField.Rect);
        card.NameField.text = "";
        // The field rejects the brackets and the exclamation mark. Spaces around the name aren't saved.
        App.Type(" Ros<al>ie! ");
        var last = card.Avatars.Last();
        App.Click(last.Rect);
        ClickAndWait(card.ConfirmButton.Rect);
        Assert.Equal(("Rosalie", last.data.avatarData.itemId), (Status.InstanceReadonly.nickname, Status.InstanceReadonly.avatarId));

        // A change of the avatar alone keeps the name.
        card = OpenCard();
        var first = card.Avatars.First();
        App.Click(first.Rect);
        ClickAndWait(card.ConfirmButton.Rect);
        Assert.Equal(("Rosalie", first.data.avatarData.itemId), (Status.InstanceReadonly.nickname, Status.InstanceReadonly.avatarId));
    }

    /// <summary>If the player hides the avatar on the main screen, a sign at the city hall shows that the citizen card opens there.</summary>
    [Fact]
    public void CityHallLeadsToTheCardIfTheAvatarIsHidden()
    {
        var card = OpenCard();
        App.Click(card.ShowOnHUD.Rect);
        card.Close();
        App.Advance(1);
        Assert.Null(AvatarButton);
        var hall = WorldController.Instance!.Home!.PlayerCity.GetSlot<CityHallEntityBehaviour>()!;
        Assert.NotNull(hall.ui.GetEntityTooltip<CityHallToolTip>());

        // Once the player has found the card there, the sign is no longer needed.
        hall.Tap();
        WaitFor<ProfileScreen>();
        Assert.Null(hall.ui.GetEntityTooltip<CityHallToolTip>());
    }

    ProfileScreen OpenCard()
    {
        App.Click(AvatarButton!.Rect);
        return WaitFor<ProfileScreen>();
    }
}
