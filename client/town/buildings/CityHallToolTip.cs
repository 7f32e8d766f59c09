using Corvane.Gui.World;

namespace Corvane.Gui.Town;

/// <summary>The sign of the city hall. Shows the player's avatar, which the player can change in the <see cref="ProfileScreen"/>.</summary>
public sealed class CityHallToolTip() : PinTooltip("question")
{
    /// <summary>Keeps the sign in front of the city hall's other tooltips.</summary>
    public override int ReverseSiblingIndex => 0;

    protected override void OnEnable()
    {
        if (Profile.current != null && AvatarUtils.GetAvatar(Status.InstanceReadonly.avatarId) is { } picture)
            Pin.Icon = picture.guid;
        Pin.Show(Pin.State.Ready, ("edit", Tone.Sky));
    }
}
