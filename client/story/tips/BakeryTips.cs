using Corvane.Farm;

namespace Corvane.Story;

/// <summary>The base class for tips about bread, which Lisa gives in front of the bakery.</summary>
public abstract class BakeryTip(TipData data, Lkey text) : Tip(data)
{
    protected static ItemData Bread => GlobalConfigs.Instance.items.bread;

    protected static FactoryEntityBehaviour? Bakery =>
        GameScenePlayerMap.Get()?.GetEntity(GlobalConfigs.Instance.entities.bakery.itemId) as FactoryEntityBehaviour;

    public override Task Show() => ShowCharacter(text, Bakery!.Object, Pivot.middleBottom + new Vector2(0, .1f));
}

/// <summary>Suggests collecting the bread when it is done.</summary>
public sealed class TipCollectBread(TipData data) : BakeryTip(data, TipTexts.CollectBread)
{
    public override bool CanShow => Bakery?.Recipes?.HasReady(Bread) == true;
}

/// <summary>Suggests baking bread when the player has the ingredients and the bakery contains no bread.</summary>
public sealed class TipProduceBread(TipData data) : BakeryTip(data, TipTexts.ProduceBread)
{
    const int MinLevel = 3;

    readonly RecipeData? _recipe = ItemsMap.Instance.GetRecipe(Bread.itemId);

    public override bool CanShow => Inventory.InstanceReadonly.level >= MinLevel && HasIngredients && Bakery?.Recipes?.HasAny(Bread) == false;

    bool HasIngredients => _recipe != null && Inventory.InstanceReadonly.Enough(_recipe.cost);
}
