using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>Shows the end of the digging event, and what the player's leftover shovels and keys are converted to.</summary>
public sealed class GoldDiggerEndScreen : UIScreen, IScreenSetup<ConversionInfo>
{
    const float Width = 1160, Height = 460, conversionAnimDuration = .5f;

    /// <summary>The left edge of Ray's speech bubble, and that of the list of rewards for leftover shovels and keys, in UI units.</summary>
    const float Words = 276, Left = 560;

    const float Row = 156, Gap = 14;

    static readonly Lkey Header = "The dig is over", Desc = "The grass may grow back. The photographs stay.", Converted = "What was left over becomes this:";

    readonly Popup _popup = new("", Width, Height);
    readonly Figure _ray = new(App.Assets.Get<Sprite>("ray"), 340);
    readonly SimpleList<ConversionView, ConversionView.Data> _conversions = new(() => new()) { container = new Panel { With = [new Column { Gap = Gap }] } };
    readonly Bubble _speech;
    readonly Label _converted = Lettering.Sentence("", 30).Localized(Converted).Centred(), _desc = Lettering.Sentence("", 30).Localized(Desc);
    Tween? _twin;

    public GoldDiggerEndScreen()
    {
        const float width = ConversionView.Width;
        _popup.Closing = CollectButton.Clicked = Close;
        _popup.Board.Localized(Header);
        _speech = new(_desc) { TailFrom = new(0, .5f) };
        _popup.Content.Add(_ray, _speech, _converted.At(Left, 50, width, 60), _conversions.container.At(Left, 116, width, Row), CollectButton);
        Children = [_popup];
    }

    public BlockButton CollectButton { get; } = new(Tone.Leaf, "", 28) { FontSize = 40 };

    public async Task Setup(ConversionInfo info)
    {
        _ray.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.ray.full.guid);
        bool isAnyLeft = info.rewards.Count > 0;
        float width = isAnyLeft ? Width : 700, button = isAnyLeft ? Left : Words, more = Math.Max(0, info.rewards.Count - 1) * (Row + Gap);
        _converted.Object.Active = _conversions.container.Object.Active = isAnyLeft;
        _conversions.SetData(info.currencies.Zip(info.rewards, (currency, rewards) => new ConversionView.Data(currency, rewards)));
        _popup.Rect.Size = new(width, Height + more);
        _ray.OnFoot(150, 420 + more);
        _speech.At(Words, 96 + more);
        _desc.MaxWidth = isAnyLeft ? 206 : 310;
        CollectButton.At(button, 296 + more, width - 28 - button - 28, 96).Localized(isAnyLeft ? GlobalKeys.Collect : GlobalKeys.Continue);
    }

    /// <summary>Animates how the player's leftover items are converted into rewards, one kind after another.</summary>
    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        foreach (var conversion in _conversions.Elements)
        {
            _twin = this.Animate(0, 1, conversionAnimDuration, conversion.ShowMoment, Ease.Linear);
            await _twin.Ended;
        }
    }

    protected internal override Task OnClose()
    {
        _twin?.Kill();
        return base.OnClose();
    }

    /// <summary>Shows how many items of one kind were left, and what the player gets for them.</summary>
    sealed class ConversionView : UIComponent, IDataView<ConversionView.Data>
    {
        public const float Width = GoldDiggerEndScreen.Width - 28 - Left - 28;

        /// <summary>The size of the icons, in UI units. It leaves room for four digits beside each of them.</summary>
        const float IconSize = 88;

        readonly ItemStackView _currency = new(IconSize);
        readonly ItemStackList _rewards =
            new(() => new(IconSize)) { container = new Panel { With = [new Row { Gap = 18, Align = new(0, .5f), FitsWidth = true, FitsHeight = true }] } };
        Data _data;

        public ConversionView()
        {
            Rect.Size = new(Width, GoldDiggerEndScreen.Row);
            With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 30 }, TakesPointers = false }, new Row { Gap = 20, Align = new(.5f) }];
            Children = [_currency, new Glyph("next", 56) { Color = Palette.Mocha, Rect = { Size = new(56) } }, _rewards.container];
        }

        public readonly record struct Data(ItemStack Currency, ItemStack[] Rewards);

        public void SetData(Data data)
        {
            _data = data;
            _currency.SetData(data.Currency);
            _rewards.SetData(data.Rewards);
            ShowMoment(0);
        }

        /// <param name="moment">The progress of the animation, from 0 to 1.</param>
        public void ShowMoment(float moment)
        {
            foreach (var (view, reward) in _rewards.Elements.Zip(_data.Rewards))
                view.count!.label.Text = $"{(int)MathF.Round(moment * reward.amount)}";
        }
    }
}
