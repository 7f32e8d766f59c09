namespace Corvane.Events;

/// <summary>Watches for actions of the player that can start promotions. Created at login and disposed at a restart.</summary>
public interface IPromoTrigger : IDisposable;

/// <inheritdoc/>
public abstract class PromoTrigger : IPromoTrigger
{
    Action? _undo;

    public void Dispose()
    {
        Utils.Take(ref _undo)?.Invoke();
        GC.SuppressFinalize(this);
    }

    /// <summary>Registers an action that <see cref="Dispose"/> runs, such as the end of a subscription.</summary>
    protected void Own(Action undo) => _undo += undo;

    /// <summary>Starts the promotions that are triggered by an action of the player.</summary>
    /// <param name="delta">The amount, for actions that have one.</param>
    protected static void Report(PromoTriggers trigger, int? delta = null) => PromoSystem.CheckTriggers(trigger, delta).Forget();
}
