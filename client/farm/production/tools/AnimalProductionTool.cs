namespace Corvane.Gui.Farm;

/// <summary>Feed for the animals of a pen. The player can drag it over their cards to feed them one by one, or click it to feed as many as possible.</summary>
public sealed class AnimalProductionTool(RecipeData recipe) : PushItemProductionTool(recipe)
{
    static readonly Lkey Feed = "Click to feed them all";

    ItemStack Food => Recipe.cost[0];

    public override string Icon => Food.GetIcon();
    public override LString Name => Food.GetName();
    public override LString Hint => Count > 0 ? Feed : LString.Empty;

    /// <summary>Whether the player can use the feed. False if golden feed has run out. Other feed is offered for sale if it is missing.</summary>
    public override bool CanUse => base.CanUse && !(Recipe.IsGoldenFeed && Count == 0);

    public override int? Count => Inventory.InstanceReadonly.Count(Food);
    public override bool HideOnDrag => false;
    public override bool ShowTooltipOnDrag => false;

    protected override SoundData? ApplySound => SoundConfig.C.feedAnimals;
}
