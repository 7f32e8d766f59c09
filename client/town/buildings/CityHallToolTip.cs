using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Town;

/// <summary>Over the city hall: the player's picture, for who doesn't know yet that the card lies there.</summary>
public sealed class CityHallToolTip() : PinTooltip("question")
{
    /// <summary>It lies before an order that waits there.</summary>
    public override int ReverseSiblingIndex => 0;

    protected override void OnEnable()
    {
        base.OnEnable();
        if (Profile.current != null && AvatarUtils.GetAvatar(Status.InstanceReadonly.avatarId) is { } picture)
            Pin.Icon = picture.guid;
        Pin.Show(Pin.State.Ready, ("edit", Tone.Sky));
    }
}
