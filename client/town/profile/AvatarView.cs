using Corvane.Gui.Shell;

namespace Corvane.Gui.Town;

/// <summary>The HUD button with the player's avatar. It opens the citizen card (<see cref="ProfileScreen"/>), and new avatars fly to it.</summary>
public sealed class AvatarView : HudButton<Status>, ICounter
{
    const float Radius = 40;

    readonly AvatarFace _face = new(Radius);
    readonly UIComponent _newTip = new Badge("!", Tone.Honey, 17) { Rect = { Position = new(Radius * .8f, Radius * .8f) } };

    public AvatarView() : base(new(2 * Radius))
    {
        Body.Add(_face, _newTip);
        FollowWhileEnabled(() => Variables.Follow(Invalidate));
        FollowWhileEnabled(() => Inventory.LevelObserver.Follow(Invalidate));
    }

    public bool IsTarget(ItemStack stack) => stack.stackType == StackType.AvatarItem;

    public void EndFly(ItemStack stack) => DropSystem.GetPunchTween(_face);

    public Vector2 GetFlyDestination() => Rect.ScreenAt(.5f, .5f);

    /// <summary>Updates the avatar. The player can hide it, but on a new device it is visible until the citizen card has been opened there.</summary>
    protected override void UpdateData()
    {
        var storage = ProfileScreen.StorageData.Data;
        IsShown = Inventory.InstanceReadonly.level >= GlobalConfigs.Instance.AvatarsLevelRequired && (!storage.isViewed || Module.showAvatar);
        _newTip.Object.Active = storage.CanShowNewTip;
        if (IsShown && GameData.Get<AvatarData>(Module.avatarId) is { } avatar)
            _face.Show(avatar).Forget();
    }

    protected override void Open() => ScreenController.Screen<ProfileScreen>().Show(true).Forget();
}
