namespace Corvane.Gui.Games;

/// <summary>Shows the picture, the name and the price of a main reward.</summary>
public sealed class MainRewardTooltip : TooltipBase
{
    readonly Image _image;
    readonly Label _header;
    readonly ItemStackView _costView;
    readonly InterruptibleProcess _process = new();

    public MainRewardTooltip() : this(new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(330) } }, Lettering.Plain("", 38), new(84)) { }

    MainRewardTooltip(Image image, Label header, ItemStackView costView)
        : base(new Panel { With = [new Column { Gap = 6, Align = new(.5f), FitsWidth = true, FitsHeight = true }], Children = [image, header, costView] })
    {
        (_image, _header, _costView) = (image, header, costView);
        position = TooltipPosition.Left;
    }

    /// <summary>Shows the tooltip when its picture has loaded. If the method is called again before that, only the last call has an effect.</summary>
    public async Task Show(UIRect target, EventMainRewardData.RewardItem data, ItemStack cost)
    {
        var token = _process.New();
        var picture = data.tipImage.guid == "" ? data.reward.GetIconSprite() : await App.Assets.LoadAsync<Sprite>(data.tipImage.guid);
        if (token.interrupted || IsDestroyed)
            return;
        _image.Show(picture);
        _header.Localized(data.reward.GetName());
        _costView.SetData(cost);
        Show(target, changeEvent: null);
    }
}
