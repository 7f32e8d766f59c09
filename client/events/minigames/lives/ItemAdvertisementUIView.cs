using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>The content of a card in an <see cref="ItemShopScreen"/>: an item that the player gets for watching a rewarded video.</summary>
public sealed class ItemAdvertisementUIView : BaseItemUIState
{
    const float BarWidth = 228, BarHeight = 36;

    static readonly Lkey<int> CountPerDay = "Up to [0] times a day";

    readonly DisplayTimer _timer;
    readonly MessageTooltip _tooltip = new();
    Data _data = null!;

    public ItemAdvertisementUIView(ItemPicture picture) : base(Tone.Leaf, picture)
    {
        BuyButton.Glyph = "play";
        BuyButton.Localized(GlobalKeys.Free);
        var bar = new Bar(Tone.Honey, BarHeight);
        _timer = new() { progressBar = new(bar, ProgressBarFormat.Timer), onTimer = UpdateData, Children = [bar.In(Anchor.Fill)] };
        var help = new RoundButton(Tone.Sky, "help", 22);
        help.Clicked = () => _tooltip.Show(help.Rect, HelpText[AdvData.GetRewardData()?.countPerDay ?? 0]);
        CountdownLayer.Add(_timer.Sized(BarWidth, BarHeight).On(Anchor.Top, y: 270));
        this.Add(help.On(Anchor.TopRight, 34, 32), _tooltip);
    }

    AdvertisementData AdvData => _data.lifeShop.advertisementData!;

    /// <summary>The text for the help button. Some items have a text of their own. Both kinds can contain the maximum number of videos per day.</summary>
    Lkey<int> HelpText => AdvData.description.EmptyKey ? CountPerDay : Lkey<int>.FromILkey(AdvData.description);

    public override void SetData(LifeUIStateData data)
    {
        _data = (Data)data;
        IconArea.Show(AdvData.icon.GetSprite());
        UpdateData();
    }

    /// <summary>Shows the amount of the item, and whether the player can get it now. After a video, a countdown shows how long the player must wait.</summary>
    void UpdateData()
    {
        Count = AdvData.GetRewardData()?.Rewards.FirstOrDefault().amount ?? 0;
        // The last video, if the player must wait after it. Otherwise null.
        var lastVideo = Advertisement.InstanceReadonly.GetProgress(AdvData) is { IsAvailable: false } progress ? progress : null;
        CanBuy = lastVideo == null;
        _timer.Object.Active = lastVideo != null;
        if (lastVideo != null)
            _timer.range = new(lastVideo.lastShowTime, lastVideo.NextAvailableTime);
    }

    protected override async Task OnBuyLifeClick()
    {
        if (!Advertisement.InstanceReadonly.IsAvailable(AdvData))
            return;
        var rewards = await PlayVideo();
        if (rewards == null)
            return;
        await ShowRewards(rewards);
        // This only stores the screen's result. The shop stays open, because the player can get more.
        _data.Screen.SetResult(new(error: null, rewards));
        if (!IsDestroyed)
            UpdateData();
    }

    /// <summary>Shows a video and requests its reward. If there is no video at the moment, the player gets the reward without one.</summary>
    /// <returns>The reward, or null if the player hasn't watched the video to the end.</returns>
    async Task<ItemStack[]?> PlayVideo() => AdvData.CanShow()
        ? await IronSourceHandler.Instance.Watch(AdvData, _data.RewardParams)
        : await IronSourceHandler.TakeReward(AdvData, adsSkipped: true, _data.RewardParams);

    /// <param name="lifeShop">The shop's settings, which contain the offer of the video. The item needn't be a life.</param>
    public sealed record Data(ItemShopScreen Screen, ItemShopData lifeShop) : LifeUIStateData(Screen, ItemUIStateType.Ads)
    {
        public override bool CanShowState => lifeShop.advertisementData.CanGetReward();

        /// <summary>Additional data that the server needs to give the reward.</summary>
        public AnyObjectWrapper RewardParams { get; init; }

        public override BaseItemUIState CreateView() => new ItemAdvertisementUIView(Screen.CreatePicture());
    }
}
