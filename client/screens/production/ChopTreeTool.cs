/*
 * Clears away a tree whose host reports IsDecayed; no obstacle ever stops it.
 */
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>Takes a withered tree off the farm.</summary>
public sealed class ChopTreeTool(TreeRecipesData tree) : IFarmProductionTool
{
    static readonly Lkey Chop = "Makes room for something new";

    public string Icon => tree.chopTool!.icon.guid;
    public LString Name => tree.chopTool!.caption;
    public LString Hint => Chop;
    public int? Count => null;

    public bool Suits(ProductionEntityBehaviour entity) => entity.Host is RecipeHostTree { IsDecayed: true };

    public LString? Obstacle(ProductionEntityBehaviour entity) => null;

    public void Apply(ProductionEntityBehaviour entity)
    {
        // Takes the SceneId while the entity still exists. The object is then destroyed in the
        // same call, without awaiting an answer.
        new Recipes.ChopTree { building = entity.SceneId }.Run();
        entity.DestroyObject();
        SoundConfig.C.treeRemove.PlayOnceInUI();
    }
}
