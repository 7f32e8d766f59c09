namespace Corvane.Gui.Events;

/// <summary>A card in an <see cref="ItemShopScreen"/> that shows one way to get the item.</summary>
public sealed class ItemUIView : UIComponent, IDataView<LifeUIStateData>
{
    public static readonly Vector2 Size = new(280, 390);

    LifeUIStateData? _data;

    public ItemUIView() => Rect.Size = Size;

    /// <summary>If the item is food, the icon of what the player gets for eating it, such as energy. Otherwise null.</summary>
    public string? FoodFor { get; init; }

    public ItemUIStateType StateType => _data!.StateType;

    public BaseItemUIState? CurrentState { get; private set; }

    public void SetData(LifeUIStateData data)
    {
        if (_data?.StateType != data.StateType)
        {
            CurrentState.Alive()?.DestroyObject();
            Object.AddChild(CurrentState = data.CreateView(FoodFor));
        }
        _data = data;
        CurrentState!.SetData(data);
    }
}
