namespace Corvane.Gui.Events;

/// <summary>A card of an <see cref="ItemShopScreen"/>: one way to get something.</summary>
public sealed class ItemUIView : UIComponent, IDataView<LifeUIStateData>
{
    public static readonly Vector2 Size = new(280, 390);

    LifeUIStateData? _data;

    public ItemUIView() => Rect.Size = Size;

    /// <summary>It lies on a plate, instead of a card, and yields what has this icon.</summary>
    public string? FoodFor { get; init; }

    public ItemUIStateType StateType => _data!.StateType;

    public BaseItemUIState? CurrentState { get; private set; }

    public void SetData(LifeUIStateData data)
    {
        if (_data?.StateType != data.StateType)
        {
            CurrentState.Alive()?.DestroyObject();
            Object.AddChild(CurrentState = data.CreateView());
            if (FoodFor != null)
                CurrentState.PutOnPlate(FoodFor);
        }
        _data = data;
        CurrentState!.SetData(data);
    }
}
