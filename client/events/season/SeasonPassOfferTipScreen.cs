using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>What an offer of the season would bring at once. The answer is whether the player wants it.</summary>
public sealed class SeasonPassOfferTipScreen : UIScreen<bool>, IScreenSetup<PromoView.Data>
{
    const float Left = 400, Width = 800;

    static readonly Lkey AtOnce = "At once you get:";
    static readonly Lkey TakeIt = "I'd like that";

    readonly Popup _popup = new("", 1280, 700);
    readonly Figure _character = new(App.Assets.Get<Sprite>("victoria"), 600);
    readonly SimpleList<SeasonPassAwardScreenGoldenView, SeasonPassRewardsTab.AwardItemBaseData> _awardsList = new(() => new SeasonPassAwardScreenGoldenView())
    {
        container = new Panel { With = [new Row { Gap = 16, Padding = new(20, 0), FitsWidth = true, FitsHeight = true }] },
    };

    readonly ScrollView _scroll;
    readonly Panel _awardsBlock = new() { With = [new ShapeImage { Shape = new BlockShape(SeasonPassAwardGoldenView.Gold, 28, 7) { HasShadow = false } }] };

    public SeasonPassOfferTipScreen()
    {
        _popup.Closing = Close;
        var words = Lettering.Sentence("", 32);
        _scroll = new() { Horizontal = true, With = [new TouchArea()], Content = _awardsList.container.Rect };
        _awardsBlock.Add(Lettering.Plain("", 30).Localized(AtOnce).Centred().Around(Width / 2, 32, Width - 40, 40), _scroll.At(8, 58, Width - 16, 186));
        BuyButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, IgnoresDoubleClicks = true, Clicked = () => CloseWithResult(true) }.Localized(TakeIt);
        _popup.Content.Add(_character.OnFoot(200, 650), words.At(Left, 70, Width, 140), _awardsBlock.At(Left, 220, Width, 256), BuyButton.Around(Left + Width / 2, 566, 420, 104), new PromoHeaderRenderer(_popup.Board, words, Width));
        Children = [_popup];
    }

    /// <summary>The offer itself asks for the money.</summary>
    public BlockButton BuyButton { get; }

    public IEnumerable<SeasonPassRewardsTab.AwardItemBaseData> Awards { get; private set; } = [];

    public async Task Setup(PromoView.Data data)
    {
        var offer = (SeasonPassBankOfferPromoData)data.promo!.Data;
        foreach (var renderer in Object.AllBelow<IPromoRenderer>(inactive: true))
            renderer.Setup(data).Forget();
        Awards = [.. GetAwards(offer)];
        _awardsBlock.Object.Active = Awards.Any();
        _awardsList.SetData(Awards);
        _scroll.Value = default;
        if (offer.seasonPassData?.character is { full: var figure } && !figure.IsNull())
            _character.Person = await App.Assets.LoadAsync<Sprite>(figure.guid);
    }

    /// <summary>A ticket opens the golden side as far as the offer's points lead, and they light lamps for everybody.</summary>
    static IEnumerable<SeasonPassRewardsTab.AwardItemBaseData> GetAwards(SeasonPassBankOfferPromoData offer)
    {
        if (SeasonPass.InstanceReadonly.progress is not { } season)
            return [];
        var items = offer.Items.Select(part => part.item);
        int target = season.GetStageAtPoints(items.LastOrDefault(stack => stack.itemId == season.data.pointsItem.itemId).amount);
        bool hasTicket = items.Any(stack => stack.itemId == season.data.goldenPassItem.itemId);
        return Enumerable.Range(0, hasTicket ? target + 1 : 0).Select(stage => SeasonPassRewardsTab.AwardItemBaseData.Create(season, stage, isGold: true))
            .Concat(Enumerable.Range(season.lastCompletedStage + 1, target - season.lastCompletedStage).Select(stage => SeasonPassRewardsTab.AwardItemBaseData.Create(season, stage, isGold: false)));
    }
}
