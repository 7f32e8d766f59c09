using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>The dig is over. What was left turns into something else while the player looks.</summary>
public sealed class GoldDiggerEndScreen : UIScreen, IScreenSetup<ConversionInfo>
{
    const float Width = 1160, Height = 460, conversionAnimDuration = .5f;

    /// <summary>Where Ray's words begin, and what was left.</summary>
    const float Words = 276, Left = 560;

    static readonly Lkey Header = "The digging is over", Desc = "The grass may grow back. The photographs stay.", Converted = "What was left over becomes this:";

    readonly Popup _popup = new("", Width, Height);
    readonly Figure _ray = new(App.Assets.Get<Sprite>("ray"), 340);
    readonly ItemStackView _currencyStackView = new(104);
    readonly ItemStackList _compensationStackList = new(() => new(104)) { container = new Panel { With = [new Row { Gap = 18, Align = new(0, .5f), FitsWidth = true, FitsHeight = true }] } };
    readonly UIComponent _conversionBlock;
    readonly Label _desc = Lettering.Sentence("", 30).Localized(Desc);
    ConversionInfo _info = null!;
    Tween? _twin;

    public GoldDiggerEndScreen()
    {
        const float width = Width - 28 - Left - 28;
        _popup.Closing = CollectButton.Clicked = Close;
        _popup.Board.Localized(Header);
        var change = new Panel
        {
            With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 30 }, TakesPointers = false }, new Row { Gap = 20, Align = new(.5f) }],
            Children = [_currencyStackView, new Glyph("next", 56) { Color = Palette.Mocha, Rect = { Size = new(56) } }, _compensationStackList.container],
        };
        _conversionBlock = new Panel { Children = [Lettering.Sentence("", 30).Localized(Converted).Centred().At(0, 0, width, 60), change.At(0, 66, width, 156)] };
        _popup.Content.Add(_ray.OnFoot(150, 420), new Bubble(_desc) { TailFrom = new(0, .5f) }.At(Words, 96), _conversionBlock.At(Left, 50, width, 230), CollectButton);
        Children = [_popup];
    }

    public BlockButton CollectButton { get; } = new(Tone.Leaf, "", 28) { FontSize = 40 };

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public async Task Setup(ConversionInfo info)
    {
        _info = info;
        _ray.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.ray.full.guid);
        bool isAnyLeft = info.rewards.Count > 0;
        float width = isAnyLeft ? Width : 700, button = isAnyLeft ? Left : Words;
        _conversionBlock.Object.Active = isAnyLeft;
        _popup.Rect.Size = new(width, Height);
        _desc.FitWidth(isAnyLeft ? 206 : 310);
        CollectButton.At(button, 296, width - 28 - button - 28, 96).Localized(isAnyLeft ? GlobalKeys.Collect : GlobalKeys.Continue);
        if (isAnyLeft)
            SetConversionInfo(info.currencies.FirstOrDefault(), info.rewards[0]);
    }

    protected internal override Task OnOpen()
    {
        // It comes in the middle of digging.
        IgnoreSecondClick().Forget();
        return base.OnOpen();
    }

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        foreach (var (currency, rewards) in _info.currencies.Zip(_info.rewards))
            await AnimateConversion(currency, rewards);
    }

    protected internal override Task OnClose()
    {
        _twin?.Kill();
        return base.OnClose();
    }

    void SetConversionInfo(ItemStack currency, ItemStack[] rewards)
    {
        _currencyStackView.SetData(currency);
        _compensationStackList.SetData(rewards);
        ShowMoment(currency, rewards, 0);
    }

    /// <summary>The one counts down while the others count up.</summary>
    async Task AnimateConversion(ItemStack currency, ItemStack[] rewards)
    {
        SetConversionInfo(currency, rewards);
        _twin?.Kill();
        _twin = this.Animate(0, 1, conversionAnimDuration, moment => ShowMoment(currency, rewards, moment), Ease.Linear);
        await _twin.Ended;
    }

    void ShowMoment(ItemStack currency, ItemStack[] rewards, float moment)
    {
        _currencyStackView.count!.label.Text = $"{(int)MathF.Round((1 - moment) * currency.amount)}";
        foreach (var (view, reward) in _compensationStackList.Elements.Zip(rewards))
            view.count!.label.Text = $"{(int)MathF.Round(moment * reward.amount)}";
    }
}
