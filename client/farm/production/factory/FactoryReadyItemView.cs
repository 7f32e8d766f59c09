namespace Corvane.Gui.Farm;

/// <summary>A slot on the shelf of a factory. The player takes its product with a click or by dragging over it.</summary>
public sealed class FactoryReadyItemView : UIComponent, IDataView<ReadyProductionItem>
{
    readonly Image _good = new() { KeepsAspect = true, Rect = { Size = new(108) } };

    public FactoryReadyItemView()
    {
        _good.Object.Add(new Button { Clicked = () => Clicked?.Invoke(this) });
        Children = [_good];
    }

    public Action<FactoryReadyItemView>? Clicked { get; init; }

    public ReadyProductionItem Data { get; private set; } = null!;

    /// <summary>Whether the player can take a product from the slot. False while the product is still flying there.</summary>
    public bool IsReady => Data.Recipe != null && _good.Object.Active;

    public void SetData(ReadyProductionItem data)
    {
        Data = data;
        _good.Object.Active = data is { Recipe: not null, IsHidden: false };
        if (data.Recipe is { } recipe)
            _good.Sprite = App.Assets.Get<Sprite>(recipe.rewards[0].GetIcon());
    }

    public void HideItem() => _good.Object.Active = false;

    public void ShowItem()
    {
        _good.Object.Active = Data.Recipe != null;
        _good.Pulse();
    }
}
