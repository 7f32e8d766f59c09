namespace Corvane.Gui.Events;

/// <summary>A part of a promotion's page. It shows the data that it needs, and hides itself if the promotion has none.</summary>
public interface IPromoRenderer
{
    /// <summary>Shows the promotion. Called again after changes, so implementations must reset everything that is visible.</summary>
    Task Setup(PromoView.Data data);

    /// <summary>Fades the block while the player turns the pages.</summary>
    /// <param name="p">1 for the page in the middle, 0 for a neighbouring page.</param>
    void SetFade(float p);
}

/// <summary>The page or screen of a promotion. The buttons of its blocks call <see cref="BuyPromo"/>.</summary>
public interface IPromoShop
{
    Task BuyPromo();
}

/// <inheritdoc cref="IPromoRenderer"/>
public abstract class PromoBlockRenderer : UIComponent, IPromoRenderer
{
    CanvasGroup? _group;

    /// <inheritdoc/>
    /// <remarks>Blocks that must load something, or play an animation, override this. For all others, <see cref="Show"/> is enough.</remarks>
    public virtual Task Setup(PromoView.Data data)
    {
        Show(data);
        return Task.CompletedTask;
    }

    public virtual void SetFade(float p) => (_group ??= Object.GetOrAdd<CanvasGroup>()).Alpha = Math.Clamp(p, 0, 1);

    /// <summary>Shows the promotion's data at once.</summary>
    protected virtual void Show(PromoView.Data data) { }
}
