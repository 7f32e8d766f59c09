/*
 * Both requests first call GetDecayedTree, which fails them unless the building is a tree that has
 * reached its harvest limit. Chopping then deletes the map object and its production entry, while
 * restoring takes a price and starts a new cycle.
 */
namespace Corvane.Modules;

// The requests that remove and restore decayed trees.
public sealed partial class Recipes
{
    /// <summary>Removes a decayed tree from the farm.</summary>
    public sealed class ChopTree : Request
    {
        public SceneId building;

        protected override void Process(Recipes module)
        {
            module.GetDecayedTree(building);
            if (!PlayerMap.Instance.TryDeleteEntity(building))
                Fail("Can't delete tree");
            module.buildings.Remove(building);
            AnalyticsEvent.Create(DetailType.TreeChop, LocationType.Main).ServerTrack();
        }
    }

    /// <summary>Restores a decayed tree, so that fruit grows on it again.</summary>
    public sealed class RestoreTree : Request
    {
        public SceneId building;

        protected override void Process(Recipes module)
        {
            var tree = module.GetDecayedTree(building);
            // Decay is already certain here, so this fails only if the restore tool's requirement
            // is unmet.
            if (!tree.CanRestore)
                Fail("Can't restore tree");
            Inventory.Instance.Spend(tree.data.restorePrice, new TransactionInfo(TransactionSource.TreeRestore, tree.id));
            // Resets the harvest count first, because a decayed tree refuses recipes, and also
            // takes the fruit recipe's cost.
            tree.Restore();
        }
    }

    RecipeHostTree GetDecayedTree(SceneId building)
    {
        // Null for an unknown building and for one of another kind, so one check covers both.
        var tree = buildings[building, readOnly: false] as RecipeHostTree;
        if (tree == null)
            RequestBase.Fail("It's not a tree");
        if (!tree!.IsDecayed)
            RequestBase.Fail("Tree not decayed");
        return tree;
    }
}
