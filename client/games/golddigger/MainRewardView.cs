using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows the main reward of the current field, and how many of its keys the player has found.</summary>
public sealed class MainRewardView : CounterWidget<Inventory>, IDataView<MainRewardView.Data>, IPointerClick
{
    readonly Image _image = new() { KeepsAspect = true, TakesPointers = false };
    readonly UIComponent _receivedState = Badge.Check(44);
    readonly Row _keys = new() { Gap = 12, Align = new(.5f) };

    /// <summary>A picture for each key that the reward costs. Those of missing keys are transparent, so that only their frames are visible.</summary>
    Image[] _keyPictures = [];

    EventMainRewardData.RewardItem? _item;
    ItemStack _cost;

    public MainRewardView()
    {
        With = [new TouchArea()];
        Children =
        [
            _image.Sized(300, 300).On(Anchor.Top, y: 178),
            _receivedState.On(Anchor.Top, 149, 280),
            _keys.Sized(height: 112).In(Anchor.FillTop, new(0, 346, 0, 0))
        ];
    }

    /// <summary>Called when the player clicks the reward, with the area of its picture.</summary>
    public Action<UIRect, EventMainRewardData.RewardItem>? OnClick { get; init; }

    /// <summary>Returns whether the player has already spent the keys. They stay visible until <see cref="SetData"/> replaces them with a check mark.</summary>
    public required Func<bool> IsPaid { get; init; }

    /// <summary>The picture to which the next key flies: that of the first missing key.</summary>
    protected override Image Picture => _keyPictures.ElementAtOrDefault(ArrivedKeys) ?? _image;

    /// <summary>The number of the player's keys, without those that are still flying to this view.</summary>
    int ArrivedKeys => FakeInventory.Item(_cost);

    public override bool IsTarget(ItemStack stack) => _cost.exists && _cost.EqualsType(stack);

    /// <param name="Cost">The keys that pay for it.</param>
    /// <param name="Received">Whether the player already has it. A check mark then replaces the keys.</param>
    public readonly record struct Data(EventMainRewardData.RewardItem Item, bool Received, ItemStack Cost);

    public void SetData(Data data)
    {
        _item = data.Item;
        _cost = data.Cost;
        _image.Show(data.Item.reward.GetIconSprite());
        _receivedState.Object.Active = data.Received;
        _keys.Object.Active = !data.Received;
        if (_keyPictures.Length != data.Cost.amount)
            CreateKeys(data.Cost.amount);
        foreach (var key in _keyPictures)
            key.Show(data.Cost.GetIconSprite());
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
            _keyPictures[i].Color = Color.White.Fade(IsPaid() || i < ArrivedKeys ? 1 : 0);
    }

    void CreateKeys(int count)
    {
        _keyPictures = [.. Enumerable.Range(0, count).Select(_ => new Image { KeepsAspect = true, TakesPointers = false })];
        _keys.Refill(_keyPictures.Select(key =>
            new Panel { With = [(WellShape.Butter with { Radius = 24 }).Drawn()], Children = [key.Sized(108, 108)] }.Sized(130, 112)));
    }
}
