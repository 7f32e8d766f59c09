namespace Corvane.Gui.Events;

/// <summary>Fills in a promotion's name and description.</summary>
/// <param name="descText">The label for the description, or null if the page has none. If the text is empty, its speech bubble is hidden.</param>
public sealed class PromoHeaderRenderer(TitleBoard titleText, Label? descText = null) : PromoBlockRenderer
{
    protected override void Show(PromoView.Data data)
    {
        var promo = data.promo!.Data;
        titleText.Localized(promo.caption);
        if (descText == null)
            return;
        descText.Localized(promo.description);
        descText.Object.GetAbove<Bubble>()?.Object.Active = descText.Text != "";
    }
}
