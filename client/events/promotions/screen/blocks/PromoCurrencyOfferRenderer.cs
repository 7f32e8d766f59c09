using Corvane.Events;
using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>Shows a picture of the currency that an offer contains, and its amount.</summary>
public sealed class PromoCurrencyOfferRenderer : PromoBlockRenderer
{
    const float PictureY = 40;

    /// <summary>The pile of coins or diamonds for offers without a picture. Enlarged, because it is drawn for the small cards of the bank.</summary>
    readonly Panel _pile = new() { Object = { Scale = new(2.1f) } };
    readonly Image _awardImage = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _count = Lettering.Outlined("", 96, Tone.Honey.Ink);

    public PromoCurrencyOfferRenderer() =>
        Children = [_pile.On(Anchor.Center, y: PictureY), _awardImage.Sized(400, 400).On(Anchor.Center, y: PictureY), _count.On(Anchor.Bottom)];

    protected override void Show(PromoView.Data data)
    {
        // This doesn't happen: only offers that sell a currency use this block, and their pages close when they end.
        if (data.promo is not IPromoCurrencyOfferProvider { AwardCurrency: { exists: true } award } provider)
            return;
        var (bank, tone) = award.currencyType == CurrencyType.Cash ? (BankType.Cash, Tone.Plum) : (BankType.Money, Tone.Honey);
        var picture = provider.AwardImage.IsNull() ? null : data.assets?.Get<Sprite>(provider.AwardImage);
        _awardImage.Show(picture);
        _pile.Object.DestroyChildren();
        if (picture == null)
        {
            int smallerPackages = BankData.Instance.GetPackages(bank).Count(package => package.Rewards.Sum(reward => reward.amount) < award.amount);
            _pile.Add(new CurrencyPile(award.currencyType, rank: smallerPackages));
        }
        _count.Text = $"{award.amount:N0}";
        _count.WithOutline(tone.Ink);
    }
}
