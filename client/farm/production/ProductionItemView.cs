using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>The tile of a tool, with the duration of its recipe and an amount.</summary>
/// <remarks>For feed, the amount is how much of it is left. For most other tools, it is how many of the recipe's products the player has.</remarks>
public sealed class ProductionItemView : UIComponent, IDataView<IFarmProductionTool>, IProductionItemView
{
    readonly ItemTile _tile;

    public ProductionItemView(float width = 150, float height = 168)
    {
        _tile = new("lock", width, height) { Clicked = () => Clicked?.Invoke(this), Pointed = isOver => Pointed?.Invoke(this, isOver) };
        Rect.Size = new(width, height);
        Children = [_tile];
    }

    public Action<ProductionItemView>? Clicked { get; init; }

    /// <summary>Called when the pointer enters or clicks the tile (true), or leaves it (false).</summary>
    public Action<ProductionItemView, bool>? Pointed { get; init; }

    public IFarmProductionTool? Tool { get; private set; }

    /// <summary>Whether the tile shows a plus sign, because the player has no golden feed left. A click then leads to a source of golden feed.</summary>
    public bool HasPlus => _tile.HasPlus;

    public bool IsChosen { get => _tile.IsChosen; set => _tile.IsChosen = value; }

    IProductionTool? IProductionItemView.Tool => Tool;
    UIComponent IProductionItemView.ViewTransform => _tile;
    Image IProductionItemView.ItemImage => _tile.Picture;

    public void SetData(IFarmProductionTool tool)
    {
        Tool = tool;
        _tile.Icon = tool.Icon;
        var recipe = tool.Data;
        // Without a start time, this is the duration of a recipe that starts now.
        _tile.Time = recipe == null ? "" : Recipes.InstanceReadonly.GetDuration(recipe, startTime: Timestamp.Null).GetFormatter().Countdown;
        _tile.Lock = tool.RequiredLevel > 0 ? GlobalKeys.LevelNumber[tool.RequiredLevel].ToString() : "";
        int? count = tool.Count ?? (recipe == null ? null : Inventory.InstanceReadonly.Count(recipe.rewards[0]));
        _tile.Count = $"{count}";
        bool isFeedMissing = recipe is { IsGoldenFeed: true } && tool is { Count: 0, RequiredLevel: 0 };
        _tile.HasPlus = isFeedMissing && SourceSearch.HasSource(recipe!.cost[0]);
    }
}
