using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>What it is called, and a word about it that somebody says.</summary>
/// <param name="titleText">Gets its name.</param>
/// <param name="descText">Gets the words, if there is room for any.</param>
/// <param name="width">At which the words break.</param>
public sealed class PromoHeaderRenderer(TitleBoard titleText, Label? descText = null, float width = 0) : PromoBlockRenderer
{
    public override Task Setup(PromoView.Data data)
    {
        var promo = data.promo!.Data;
        titleText.Localized(promo.caption);
        descText?.Localized(promo.description);
        descText?.FitWidth(width);
        // Nobody says nothing.
        descText?.Object.GetAbove<Bubble>()?.Object.Active = descText.Text != "";
        return base.Setup(data);
    }
}
