namespace Corvane.Gui.Events;

/// <summary>Fills in a promotion's name and description.</summary>
/// <param name="descText">The label that shows the description, or null if the page has none.</param>
public sealed class PromoHeaderRenderer(TitleBoard titleText, Label? descText = null, float width = 0) : PromoBlockRenderer
{
    protected override void Show(PromoView.Data data)
    {
        var promo = data.promo!.Data;
        titleText.Localized(promo.caption);
        descText?.Localized(promo.description);
        descText?.MaxWidth = width;
        // Without a description, the speech bubble would be empty, so it is hidden.
        descText?.Object.GetAbove<Bubble>()?.Object.Active = descText.Text != "";
    }
}
