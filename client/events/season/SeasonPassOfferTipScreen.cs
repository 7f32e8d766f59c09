using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>Shows the awards that an offer of the season would unlock. The result is true if the player accepts the offer.</summary>
/// <remarks>Points that the player already has aren't counted.</remarks>
public sealed class SeasonPassOfferTipScreen : UIScreen<bool>, IScreenSetup<PromoView.Data>
{
    const float Left = 400, Width = 800;

    static readonly Lkey AtOnce = "Yours straight away:";
    static readonly Lkey TakeIt = "I'd like that";

    readonly Popup _popup = new("", 1280, 700);
    readonly Figure _character = new(App.Assets.Get<Sprite>("victoria"), 600);
    readonly SeasonPassGoldenRow _awards = new(AtOnce, Width);

    public SeasonPassOfferTipScreen()
    {
        _popup.Closing = Close;
        var words = Lettering.Sentence("", 32);
        BuyButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, Clicked = () => CloseWithResult(true) }.Localized(TakeIt);
        _popup.Content.Add(
            _character.OnFoot(200, 650),
            words.At(Left, 70, Width, 140),
            _awards.At(Left, 232),
            BuyButton.Around(Left + Width / 2, 566, 420, 104),
            new PromoHeaderRenderer(_popup.Board, words, Width));
        Children = [_popup];
    }

    /// <summary>The button that accepts the offer. The store then asks for the payment.</summary>
    public BlockButton BuyButton { get; }

    public IEnumerable<SeasonPassRewardsTab.AwardItemBaseData> Awards => _awards.Awards;

    public async Task Setup(PromoView.Data data)
    {
        var offer = (SeasonPassBankOfferPromoData)data.promo!.Data;
        foreach (var renderer in Object.AllBelow<IPromoRenderer>(inactive: true))
            renderer.Setup(data).Forget();
        _awards.SetData([.. GetAwards(offer)]);
        if (offer.seasonPassData?.character is { full: var figure } && !figure.IsNull())
            _character.Person = await App.Assets.LoadAsync<Sprite>(figure.guid);
    }

    /// <summary>Returns the awards that the offer unlocks. Points can complete stages, and a golden pass gives the golden awards of completed ones.</summary>
    static IEnumerable<SeasonPassRewardsTab.AwardItemBaseData> GetAwards(SeasonPassBankOfferPromoData offer)
    {
        if (SeasonPass.InstanceReadonly.progress is not { } season)
            return [];
        var items = offer.Items.Select(part => part.item);
        int target = season.GetStageAtPoints(items.LastOrDefault(stack => stack.itemId == season.data.pointsItem.itemId).amount);
        bool hasTicket = items.Any(stack => stack.itemId == season.data.goldenPassItem.itemId);
        return Enumerable.Range(0, hasTicket ? target + 1 : 0).Select(stage => SeasonPassRewardsTab.AwardItemBaseData.Create(season, stage, isGold: true))
            .Concat(Enumerable.Range(season.lastCompletedStage + 1, target - season.lastCompletedStage)
                .Select(stage => SeasonPassRewardsTab.AwardItemBaseData.Create(season, stage, isGold: false)));
    }
}
