using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Games;

/// <summary>Shows the main reward of the current field, and how many of its keys the player has found.</summary>
public sealed class MainRewardView : CounterWidget<Inventory>, IDataView<(EventMainRewardData.RewardItem Item, bool Received, ItemStack Cost)>, IPointerClick
{
    readonly Image _image = new() { KeepsAspect = true, TakesPointers = false };
    readonly UIComponent _receivedState = Badge.Check(44);
    readonly Panel _keys = new() { With = [new Row { Gap = 12, Align = new(.5f) }] };
    readonly List<Image> _found = [];
    EventMainRewardData.RewardItem? _item;
    ItemStack _cost;

    public MainRewardView()
    {
        With = [new TouchArea()];
        this.Add(_image.Around(241, 178, 300, 300), _receivedState.Around(390, 280), _keys.At(0, 346, 482, 112));
    }

    /// <summary>Called when the player clicks the reward, with the area of its picture.</summary>
    public Action<UIRect, EventMainRewardData.RewardItem>? OnClick { get; init; }

    /// <summary>Returns whether the reward is already paid for. The view then shows all its keys as found, although the player has spent them.</summary>
    public required Func<bool> IsPaid { get; init; }

    /// <summary>The picture to which the next key flies.</summary>
    protected override Image Picture => _found.ElementAtOrDefault(FakeInventory.Item(_cost)) ?? _image;

    public override bool IsTarget(ItemStack stack) => _cost.exists && _cost.EqualsType(stack);

    public void SetData((EventMainRewardData.RewardItem Item, bool Received, ItemStack Cost) data)
    {
        (_item, _cost) = (data.Item, data.Cost);
        _image.Show(data.Item.reward.GetIconSprite());
        _receivedState.Object.Active = data.Received;
        _keys.Object.Active = !data.Received;
        while (_found.Count < data.Cost.amount)
        {
            var key = new Image { KeepsAspect = true, TakesPointers = false };
            _found.Add(key);
            _keys.Add(new Panel
            {
                With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 24 }, TakesPointers = false }],
                Rect = { Size = new(130, 112) },
                Children = [key.Around(65, 56, 108, 108)]
            });
        }
        foreach (var key in _found)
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
        int found = !_cost.exists ? 0 : IsPaid() ? _found.Count : FakeInventory.Item(_cost);
        for (int i = 0; i < _found.Count; i++)
            _found[i].Color = Color.White.Fade(i < found ? 1 : 0);
    }
}
