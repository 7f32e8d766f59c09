using Corvane.Games;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows the main reward of the current field, and a frame for each key that it costs. New keys fly into these frames.</summary>
public sealed class MainRewardView : CounterWidget<Inventory>, IDataView<MainRewardView.Data>, IPointerClick
{
    readonly Image _image = new() { KeepsAspect = true, TakesPointers = false };

    /// <summary>The check mark that replaces the keys when the player has the reward.</summary>
    readonly UIComponent _receivedState = Badge.Check(44);
    readonly Row _keys = new() { Gap = 12, Align = new(.5f) };

    /// <summary>The pictures in the frames. Those of missing keys are transparent.</summary>
    Image[] _keyPictures = [];

    EventMainRewardData.RewardItem? _item;
    ItemStack _cost;
    GoldDiggerEventBehavior? _promo;

    public MainRewardView()
    {
        const float Top = 28, Side = 300, Gap = 18;
        var picture = new Panel { Children = [_image.In(Anchor.Fill), _receivedState.On(Anchor.BottomRight, 1, 48)] };
        With = [new TouchArea()];
        this.Add(picture.Sized(Side, Side).In(Anchor.Top, new(0, Top, 0, 0)), _keys.Sized(height: 112).In(Anchor.FillTop, new(0, Top + Side + Gap, 0, 0)));
    }

    /// <summary>Called when the player clicks the reward, with the area of its picture.</summary>
    public Action<UIRect, EventMainRewardData.RewardItem>? OnClick { get; init; }

    /// <summary>The picture to which the next key flies: that of the first missing key.</summary>
    protected override Image Picture => _keyPictures.ElementAtOrDefault(ArrivedKeys) ?? _image;

    /// <summary>The number of the player's keys. <see cref="FakeInventory"/> leaves out those that are still flying to this view.</summary>
    int ArrivedKeys => FakeInventory.Item(_cost);

    /// <summary>Whether the player has already spent the keys. They stay visible until <see cref="SetData"/> replaces them with the check mark.</summary>
    bool IsPaid => _promo is { Progress.finishedField: true };

    public override bool IsTarget(ItemStack stack) => _cost.exists && _cost.EqualsType(stack);

    public void SetData(Data data)
    {
        _item = data.Item;
        _cost = data.Promo.Progress!.MainRewardCost;
        _promo = data.Promo;
        _image.Show(data.Item.reward.GetIconSprite());
        _receivedState.Object.Active = data.Received;
        _keys.Object.Active = !data.Received;
        if (_keyPictures.Length != _cost.amount)
            CreateKeys(_cost.amount);
        foreach (var key in _keyPictures)
            key.Show(_cost.GetIconSprite());
        UpdateData();
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (_item != null)
            OnClick?.Invoke(_image.Rect, _item);
    }

    protected override void UpdateData()
    {
        for (int i = 0; i < _keyPictures.Length; i++)
            _keyPictures[i].Color = Color.White.Fade(IsPaid || i < ArrivedKeys ? 1 : 0);
    }

    void CreateKeys(int count)
    {
        _keyPictures = [.. Enumerable.Range(0, count).Select(_ => new Image { KeepsAspect = true, TakesPointers = false })];
        _keys.Refill(_keyPictures.Select(key =>
            new Panel { With = [(WellShape.Butter with { Radius = 24 }).Drawn()], Children = [key.Sized(108, 108)] }.Sized(130, 112)));
    }

    public readonly record struct Data(EventMainRewardData.RewardItem Item, bool Received, GoldDiggerEventBehavior Promo);
}
