namespace Corvane.Gui.Events;

/// <summary>A card in an <see cref="ItemShopScreen"/> that shows one way to get the item, such as a purchase or a rewarded video.</summary>
/// <remarks>In <see cref="LifeUIStateData"/>, a life is the item that the shop offers, even if it is something else, such as energy.</remarks>
public sealed class ItemUIView : UIComponent, IDataView<LifeUIStateData>
{
    public static readonly Vector2 Size = new(280, 390);

    LifeUIStateData? _data;

    public ItemUIView() => Rect.Size = Size;

    /// <summary>How the player gets the item. Null before <see cref="SetData"/>.</summary>
    public ItemUIStateType? StateType => _data?.StateType;

    /// <summary>The content of the card. Each <see cref="StateType"/> has a class of its own. Null before <see cref="SetData"/>.</summary>
    public BaseItemUIState? CurrentState { get; private set; }

    public void SetData(LifeUIStateData data)
    {
        if (data.StateType != StateType)
        {
            CurrentState?.DestroyObject();
            CurrentState = Object.AddChild(data.CreateView());
        }
        _data = data;
        CurrentState!.SetData(data);
    }
}
