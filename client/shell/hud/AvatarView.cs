using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Shell;

/// <summary>The player's picture on the main screen, from the level at which players have one. It opens their card, and new pictures fly to it.</summary>
public sealed class AvatarView : UIComponent, ICounter
{
    const float Radius = 40;

    readonly AvatarFace _face = new(Radius);
    readonly UIComponent _newTip = new Badge("!", Tone.Honey, 17) { Rect = { Position = new(Radius * .8f, Radius * .8f) } };
    Tween? _punch;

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

    public bool IsTarget(ItemStack stack) => stack.stackType == StackType.AvatarItem;

    public void EndFly(ItemStack stack)
    {
        _punch?.Kill();
        _punch = DropSystem.GetPunchTween(_face);
    }

    public Vector2 GetFlyDestination() => Rect.ScreenAt(.5f, .5f);
}
