using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>Closes the season's screen when the season ends, even if other screens cover it. Then gives the player the remaining awards.</summary>
sealed class SeasonPassScreenCloser(SeasonPassScreen screen) : Component
{
    /// <summary>Locked until the player has seen the awards. Further changes of the season are ignored in the meantime.</summary>
    readonly NestedLock _closing = new();

    protected override void OnEnable() => OwnWhileEnabled(SeasonPass.Follow(() => CloseIfOver().Forget()));

    async Task CloseIfOver()
    {
        bool isOver = SeasonPass.InstanceReadonly?.progress is not { completed: false };
        if (!isOver || _closing.Locked)
            return;
        using var closing = _closing.Lock();
        await ForcedClosing.Close(screen);
        if (!IsDestroyed && Profile.current != null && GameSceneSeasonPass.Get() is { } scene)
            await scene.FinishWithNotify();
    }
}
