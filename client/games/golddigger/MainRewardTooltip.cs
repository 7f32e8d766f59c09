namespace Corvane.Gui.Games;

/// <summary>Shows the picture, the name and the price of a main reward.</summary>
public sealed class MainRewardTooltip : TooltipBase
{
    readonly Image _image = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(330) } };
    readonly Label _header = Lettering.Plain("", 38);
    readonly ItemStackView _costView = new(84);
    readonly InterruptibleProcess _process = new();

    public MainRewardTooltip()
    {
        position = TooltipPosition.Left;
        Bubble.Add(new Column { Gap = 6, Align = new(.5f), FitsWidth = true, FitsHeight = true, Children = [_image, _header, _costView] });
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
