namespace Corvane.Gui.Events;

/// <summary>A part of a screen about a promotion. It looks for what it can show there, and stays empty if there is no such thing.</summary>
public interface IPromoRenderer
{
    /// <summary>May come again and again, and sets all that is seen each time.</summary>
    Task Setup(PromoView.Data data);

    /// <param name="p">1 for the page in the middle, 0 for the one beside it.</param>
    void SetFade(float p);
}

/// <summary>Sells what its blocks are about.</summary>
public interface IPromoShop
{
    Task BuyPromo();
}

/// <inheritdoc cref="IPromoRenderer"/>
public abstract class PromoBlockRenderer : UIComponent, IPromoRenderer
{
    CanvasGroup? _group;

    public virtual Task Setup(PromoView.Data data) => Task.CompletedTask;

    public void SetFade(float p) => (_group ??= Object.GetOrAdd<CanvasGroup>()).Alpha = Math.Clamp(p, 0, 1);
}
