namespace Corvane.Events;

/// <summary>Watches for something that promotions may begin with, from login to restart.</summary>
public interface IPromoTrigger : IDisposable;

/// <inheritdoc/>
public abstract class PromoTrigger : IPromoTrigger
{
    Action? _undo;

    public void Dispose()
    {
        _undo?.Invoke();
        _undo = null;
        GC.SuppressFinalize(this);
    }

    /// <param name="undo">Ends what the trigger follows.</param>
    protected void Own(Action undo) => _undo += undo;

    /// <summary>It has happened.</summary>
    /// <param name="trigger">What.</param>
    /// <param name="delta">By how much, where that can be said.</param>
    protected static void Report(PromoTriggers trigger, int? delta = null) => PromoSystem.CheckTriggers(trigger, delta).Forget();
}
