using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Shell;

/// <summary>The player's picture on the main screen, from the level at which players have one. It opens their card.</summary>
public sealed class AvatarView : UIComponent
{
    const float Radius = 40;

    readonly AvatarFace _face = new(Radius);
    readonly UIComponent _newTip = new Badge("!", Tone.Honey, 17) { Rect = { Position = new(Radius * .8f, Radius * .8f) } };

    public AvatarView()
    {
        Rect.Size = new(2 * Radius);
        With = [new Button { Clicked = () => ScreenController.Screen<ProfileScreen>().Show(true).Forget() }, new TouchArea()];
        Children = [_face, _newTip];
    }

    /// <summary>Until the player has seen the card, it can't have been taken off here.</summary>
    public void Refresh()
    {
        var (status, storage) = (Status.InstanceReadonly, ProfileScreen.StorageData.Data);
        Object.Active = Inventory.InstanceReadonly.level >= GlobalConfigs.Instance.AvatarsLevelRequired && (!storage.isViewed || status.showAvatar);
        _newTip.Object.Active = storage.CanShowNewTip;
        if (Object.Active && GameData.Get<AvatarData>(status.avatarId) is { } avatar)
            _face.Show(avatar).Forget();
    }
}
