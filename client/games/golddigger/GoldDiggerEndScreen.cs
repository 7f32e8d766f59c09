namespace Corvane.Gui.Games;

/// <summary>Shows the end of the digging event, and what the player's leftover shovels and keys are converted to.</summary>
public sealed class GoldDiggerEndScreen : PopupScreen, IScreenSetup<ConversionInfo>
{
    /// <summary>How long the animation of one conversion takes, in seconds.</summary>
    const float conversionAnimDuration = .5f;

    /// <summary>The size of the popup with one conversion. Each further one adds a row.</summary>
    const float Width = 1160, Height = 460, RowHeight = 156, RowGap = 14;

    static readonly Lkey Header = "The dig is over", Desc = "The grass may grow back. The photographs stay.", Converted = "What was left over becomes this:";

    readonly Figure _ray = new(App.Assets.Get<Sprite>("ray"), 340);
    readonly Label _desc = Lettering.Sentence("", 30).Localized(Desc);
    readonly Bubble _speech;
    readonly SimpleList<ConversionView, (ItemStack, ItemStack[])> _conversions =
        new(() => new()) { container = new Column { Gap = RowGap, Stretches = true } };

    /// <summary>The list of conversions with its heading. Hidden if the player has nothing left.</summary>
    readonly Column _leftovers = new() { Gap = 6, Stretches = true };

    /// <summary>The leftovers, and below them the button.</summary>
    readonly Column _results = new() { Gap = 24, Stretches = true, Align = new(0) };

    public GoldDiggerEndScreen() : base(Header, Width, Height)
    {
        CollectButton.Clicked = Close;
        _speech = new(_desc) { TailFrom = new(0, .5f) };
        _leftovers.Add(Lettering.Sentence("", 30).Localized(Converted).Centred().Sized(height: 60), _conversions.container);
        _results.Add(_leftovers, CollectButton.Sized(height: 96));
        Content.Add(_ray.In(Anchor.BottomLeft, new(-20, 0, 0, 0)), _speech, _results);
    }

    public BlockButton CollectButton { get; } = new(Tone.Leaf, "", 28) { FontSize = 40 };

    public async Task Setup(ConversionInfo info)
    {
        _ray.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.ray.full.guid);
        _conversions.SetData(info.currencies.Zip(info.rewards));
        bool isAnyLeft = info.rewards.Count > 0;
        _leftovers.Object.Active = isAnyLeft;
        CollectButton.Localized(isAnyLeft ? GlobalKeys.Collect : GlobalKeys.Continue);
        LayOut(info.rewards.Count);
    }

    /// <summary>Animates how the leftovers are converted into rewards, one kind after another. The screen can't close until this method completes.</summary>
    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        foreach (var conversion in _conversions.Elements)
            await this.Animate(0, 1, conversionAnimDuration, conversion.ShowMoment, Ease.Linear).Ended;
    }

    /// <summary>Places the results beside Ray's speech bubble. Without conversions, the popup is narrower, and the button is below the bubble.</summary>
    void LayOut(int conversions)
    {
        const float speechLeft = 276, margin = 28;
        bool isWide = conversions > 0;
        float moreRows = Math.Max(0, conversions - 1) * (RowHeight + RowGap);
        Popup.Rect.Size = new(isWide ? Width : 700, Height + moreRows);
        _desc.MaxWidth = isWide ? 206 : 310;
        _speech.In(Anchor.TopLeft, new(speechLeft, 96 + moreRows, 0, 0));
        _results.In(Anchor.Fill, new(isWide ? 560 : speechLeft, margin, margin, margin));
    }

    /// <summary>Shows how many items of one kind were left, and what the player gets for them.</summary>
    sealed class ConversionView : UIComponent, IDataView<(ItemStack Currency, ItemStack[] Rewards)>
    {
        /// <summary>The size of the icons, in UI units. It leaves room for four digits beside each of them.</summary>
        const float IconSize = 88;

        readonly ItemStackView _currency = new(IconSize);
        readonly ItemStackList _rewards = new(() => new(IconSize)) { container = new Row { Gap = 18, Align = new(0, .5f), FitsWidth = true } };

        public ConversionView()
        {
            this.Sized(height: RowHeight);
            With = [(WellShape.Butter with { Radius = 30 }).Drawn(), new Row { Gap = 20, Align = new(.5f) }];
            Children = [_currency, new Glyph("next", 56) { Color = Palette.Mocha }.Sized(56, 56), _rewards.container];
        }

        public void SetData((ItemStack Currency, ItemStack[] Rewards) data)
        {
            _currency.SetData(data.Currency);
            _rewards.SetData(data.Rewards);
            ShowMoment(0);
        }

        /// <summary>Counts up to the amounts of the rewards.</summary>
        /// <param name="moment">The progress of the animation, from 0 to 1.</param>
        public void ShowMoment(float moment)
        {
            foreach (var reward in _rewards.Elements)
                reward.count.label.Text = $"{(int)MathF.Round(moment * reward.Data.amount)}";
        }
    }
}
