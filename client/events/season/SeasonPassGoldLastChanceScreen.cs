using Corvane.Gui.Shell;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>Offers the golden pass for the last time, after the season has ended. After a purchase, the player collects the golden awards here.</summary>
[SceneProvider(typeof(SeasonPassSceneProvider))]
public sealed class SeasonPassGoldLastChanceScreen : UIScreen, IScreenSetup
{
    const float Width = 1060;

    /// <summary>The height of the line of text above the awards, and of the one below them.</summary>
    const float LineHeight = 52;

    // The texts of the offer: the title, the sentence below it, the line above the awards and the one below them.
    static readonly Lkey Header = new("UI.SeasonPass.PassLastChance.Header", "One last look");
    static readonly Lkey Desc = new("UI.SeasonPass.PassLastChance.Desc", "Mayor, look what's still hanging on the golden side.");
    static readonly Lkey Reward = new("UI.Awards", "Rewards:");
    static readonly Lkey Desc2 = new("UI.SeasonPass.PassLastChance.Desc2", "After this the lanterns go out, and it can't be bought any more.");

    // The texts after the purchase: the title and the sentence below it.
    static readonly Lkey Header2 = new("UI.Caption.Congrats", "It's all yours");
    static readonly Lkey Reward2 = new("UI.Caption.YourRewards", "You get:");

    readonly Label _rewards = Lettering.Plain("", 32).Localized(Reward).Centred();
    readonly Label _tip = Lettering.Plain("", 26, Palette.Mocha).Localized(Desc2).Centred();
    readonly AwardCards _goldenAwardsList = new();
    readonly Panel _content = new();
    readonly GiftPanel _panel;

    /// <summary>The golden awards that the player gets with the pass.</summary>
    ItemStack[] _dropAwards = [];

    public SeasonPassGoldLastChanceScreen()
    {
        _content.Add(
            _rewards.Sized(Width, LineHeight - 10).In(Anchor.Top),
            _goldenAwardsList.In(Anchor.Top),
            _tip.Sized(Width, LineHeight - 10).In(Anchor.Bottom));
        _panel = new("victoria", _content, GrabRewards);
        Children = [_panel];
    }

    /// <summary>The button that buys the golden pass for real money. Afterwards, it collects the rewards and is the only way to close the screen.</summary>
    public BlockButton Button => _panel.Button;

    public bool IsBought { get; private set; }

    /// <summary>The golden awards that the player has bought, or an empty list. The player receives them with <see cref="SeasonPass.Finish"/>.</summary>
    public IReadOnlyList<ItemStack> TakenAwards { get; private set; } = [];

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;

    /// <summary>Shows the offer. After a purchase, <see cref="OnSuccess"/> replaces it.</summary>
    public Task Setup()
    {
        IsBought = false;
        TakenAwards = [];
        _dropAwards = GetGoldenAwards();
        _goldenAwardsList.Show(_dropAwards);
        ShowTexts(Header, Desc, hasLines: true);
        _panel.Closing = Close;
        Button.Tone = Tone.Honey;
        Button.Localized((LString)GetPrice());
        Button.Clicked = () => TryBuyGoldenTicket().Forget();
        return Task.CompletedTask;
    }

    /// <summary>Closes the screen, unless the player has bought the rewards and must still collect them.</summary>
    public override void OutsideClick()
    {
        if (!IsBought)
            base.OutsideClick();
    }

    /// <summary>Returns the golden awards that the player would get. Perks are left out, because they end with the season.</summary>
    static ItemStack[] GetGoldenAwards()
    {
        if (Season.HasGoldenPass)
            return [];
        var stages = Season.data.awardsData.awards;
        // Add merges awards of the same item into one stack.
        return Array.Empty<ItemStack>().Add(
            [.. Enumerable.Range(0, Season.lastCompletedStage + 1)
                .Where(stage => !stages[stage].goldenAward.isPerk)
                .Select(stage => Season.GetFinalAward(stages[stage].goldenAward.award, stage, isGolden: true))]);
    }

    /// <summary>Returns the price in the store. Empty if the season doesn't sell the pass alone. The button then does nothing.</summary>
    static string GetPrice() => Season.data.simpleOffer is { } offer ? IAPManager.Instance.GetProduct(offer)?.LocalizedPriceString ?? "???" : "";

    /// <summary>Starts the purchase. If the player cancels it, neither <c>onSuccess</c> nor <c>onFail</c> is called, and the offer stays open.</summary>
    async Task TryBuyGoldenTicket()
    {
        if (Season is { HasGoldenPass: false, data.simpleOffer: { } offer })
            await IAPManager.Instance.BuyProductId(new()
            {
                id = offer.itemId,
                location = LocationType.SeasonPass,
                onSuccess = _ => OnSuccess(offer),
                onFail = _ => Close(),
                showRewardWindow = false
            });
    }

    /// <summary>Shows the awards that the player has bought and must still collect.</summary>
    void OnSuccess(SeasonPassBankOfferPromoData offer)
    {
        AnalyticsEvent.SeasonPassBuyTicket("LastChance", Season.lastCompletedStage, offer.platformPurchaseId, Season.PlayerTimeFromStart).ClientTrack();
        SoundConfig.C.awardsScreenOpen.PlayOnceInUI();
        IsBought = true;
        ShowTexts(Header2, Reward2, hasLines: false);
        _panel.Closing = null;
        Button.Tone = Tone.Leaf;
        Button.Localized(GlobalKeys.Collect);
        Button.Clicked = GrabRewards;
        DropSystem.GetPunchTween(_goldenAwardsList.Object, _goldenAwardsList.Object.Scale.X);
    }

    void GrabRewards()
    {
        TakenAwards = _dropAwards;
        Close();
    }

    /// <summary>Shows a title and a sentence above the awards, and adapts the panel to its content.</summary>
    /// <param name="hasLines">Whether there are also the lines of text directly above and below the awards.</param>
    void ShowTexts(Lkey title, Lkey sentence, bool hasLines)
    {
        _rewards.Object.Active = _tip.Object.Active = hasLines;
        float line = hasLines ? LineHeight : 0;
        _goldenAwardsList.Rect.Position = new(0, -line);
        var cards = _goldenAwardsList.Rect.Size * _goldenAwardsList.Object.Scale.X;
        _content.Rect.Size = new(MathF.Max(Width, cards.X), cards.Y + 2 * line);
        _panel.Show(title, sentence);
    }
}
