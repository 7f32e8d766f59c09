namespace Corvane.Gui.Games;

/// <summary>Shows the end of the digging event, and what the player's leftover shovels and keys are converted to.</summary>
public sealed class GoldDiggerEndScreen : PopupScreen, IScreenSetup<ConversionInfo>
{
    /// <summary>The height of the popup, which has room for the rewards of one kind of item. Each further kind adds a row.</summary>
    const float Height = 460;

    /// <summary>The height of the area with Ray and his words. It is at the bottom, also if further rows make the popup higher.</summary>
    const float RayHeight = Height - 2 * WoodPanelShape.Frame - WoodPanelShape.Lip;

    /// <summary>The left edge of Ray's speech bubble, in UI units.</summary>
    const float SpeechLeft = 276;

    const float RowHeight = 156, Gap = 14, Margin = 28;

    /// <summary>How long the animation of one conversion takes, in seconds.</summary>
    const float conversionAnimDuration = .5f;

    /// <summary>The two layouts. Rewards are beside the speech bubble. Without rewards, the popup is narrower, and the button is below the bubble.</summary>
    static readonly (float Width, float ResultsLeft, float SpeechWidth) WithRewards = (1160, 560, 206), Alone = (700, SpeechLeft, 310);

    static readonly Lkey Header = "The dig is over", Desc = "The grass may grow back. The photographs stay.", Converted = "What was left over becomes this:";

    readonly Figure _ray = new(App.Assets.Get<Sprite>("ray"), 340);
    readonly Label _desc = Lettering.Sentence("", 30).Localized(Desc);
    readonly SimpleList<ConversionView, (ItemStack, ItemStack[])> _conversions = new(() => new()) { container = new Column { Gap = Gap, Stretches = true } };

    /// <summary>The list of conversions with its heading.</summary>
    readonly Column _leftovers = new() { Gap = 6, Stretches = true };

    /// <summary>The leftovers, and below them the button.</summary>
    readonly Column _results = new() { Gap = 24, Stretches = true, Align = new(0) };

    public GoldDiggerEndScreen() : base(Header, WithRewards.Width, Height)
    {
        CollectButton.Clicked = Close;
        _leftovers.Add(Lettering.Sentence("", 30).Localized(Converted).Centred().Sized(height: 60), _conversions.container);
        _results.Add(_leftovers, CollectButton.Sized(height: 96));
        var speech = new Bubble(_desc) { TailFrom = new(0, .5f) };
        var rayAndSpeech = new Panel { Children = [_ray.In(Anchor.BottomLeft, new(-20, 0, 0, 0)), speech.In(Anchor.TopLeft, new(SpeechLeft, 96, 0, 0))] };
        Content.Add(rayAndSpeech.Sized(height: RayHeight).In(Anchor.FillBottom), _results);
    }

    public BlockButton CollectButton { get; } = new(Tone.Leaf, "", 28) { FontSize = 40 };

    public async Task Setup(ConversionInfo info)
    {
        _ray.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.ray.full.guid);
        _conversions.SetData(info.currencies.Zip(info.rewards));
        bool isAnyLeft = info.rewards.Count > 0;
        int furtherRows = Math.Max(0, info.rewards.Count - 1);
        var layout = isAnyLeft ? WithRewards : Alone;
        Popup.Rect.Size = new(layout.Width, Height + furtherRows * (RowHeight + Gap));
        _results.In(Anchor.Fill, new(layout.ResultsLeft, Margin, Margin, Margin));
        _desc.MaxWidth = layout.SpeechWidth;
        _leftovers.Object.Active = isAnyLeft;
        CollectButton.Localized(isAnyLeft ? GlobalKeys.Collect : GlobalKeys.Continue);
    }

    /// <summary>Animates how the player's leftover items are converted into rewards, one kind after another. The screen can't close before the end.</summary>
    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        foreach (var conversion in _conversions.Elements)
            await this.Animate(0, 1, conversionAnimDuration, conversion.ShowMoment, Ease.Linear).Ended;
    }

    /// <summary>Shows how many items of one kind were left, and what the player gets for them.</summary>
    sealed class ConversionView : UIComponent, IDataView<(ItemStack Currency, ItemStack[] Rewards)>
    {
        /// <summary>The size of the icons, in UI units. It leaves room for four digits beside each of them.</summary>
        const float IconSize = 88;

        readonly ItemStackView _currency = new(IconSize);
        readonly ItemStackList _rewards = new(() => new(IconSize)) { container = new Row { Gap = 18, Align = new(0, .5f), FitsWidth = true } };
        ItemStack[] _amounts = [];

        public ConversionView()
        {
            this.Sized(height: RowHeight);
            With = [(WellShape.Butter with { Radius = 30 }).Drawn(), new Row { Gap = 20, Align = new(.5f) }];
            Children = [_currency, new Glyph("next", 56) { Color = Palette.Mocha }.Sized(56, 56), _rewards.container];
        }

        public void SetData((ItemStack Currency, ItemStack[] Rewards) data)
        {
            _amounts = data.Rewards;
            _currency.SetData(data.Currency);
            _rewards.SetData(data.Rewards);
            ShowMoment(0);
        }

        /// <param name="moment">The progress of the animation, from 0 to 1.</param>
        public void ShowMoment(float moment)
        {
            foreach (var (view, reward) in _rewards.Elements.Zip(_amounts))
                view.count!.label.Text = $"{(int)MathF.Round(moment * reward.amount)}";
        }
    }
}
