namespace Corvane;

public static partial class Validation
{
    /// <summary>The lowest player level at which an item is needed or given, and the record that needs or gives it.</summary>
    public sealed record Usage(int Level, GameItem Config)
    {
        public override string ToString() => $"на уровне <b>{Level}</b> в <b>{Config.assetName}</b>";
    }

    /// <summary>Facts about all records, for checks that concern more than one record.</summary>
    public sealed class Context
    {
        /// <summary>The ids of the town slots that were validated so far, to find duplicates.</summary>
        public readonly OrderedHashSet<SceneId> slotSceneIds = new();

        readonly Dictionary<ItemId, Usage> _required = [];
        readonly Dictionary<ItemId, Usage> _received = [];
        readonly Dictionary<ItemId, ProductionBuildingData> _buildingByRecipes = [];
        readonly Dictionary<ItemId, RecipeData> _recipeByItem = [];
        readonly Dictionary<string, GameItem> _configByIcon = [];

        /// <summary>Registers that a record needs or gives an item, and from which player level on. Keeps only the lowest level of each item.</summary>
        /// <param name="stack">A stack with the item.</param>
        /// <param name="config">The record that needs or gives the item.</param>
        /// <param name="level">The player level.</param>
        /// <param name="required">Whether the record needs the item. Otherwise, it gives the item.</param>
        public void AddUsage(ItemStack stack, GameItem config, int level, bool required)
        {
            if (!stack.IsAnyItem)
                return;
            var usages = required ? _required : _received;
            if (!usages.TryGetValue(stack.itemId, out var known) || level < known.Level)
                usages[stack.itemId] = new(level, config);
        }

        public void AddUsage(IEnumerable<ItemStack>? stacks, GameItem config, int level, bool required)
        {
            foreach (var stack in stacks ?? [])
                AddUsage(stack, config, level, required);
        }

        public Usage? GetUsage(ItemId itemId, bool required) => (required ? _required : _received).GetValueOrDefault(itemId);

        /// <summary>Registers a building under its recipes. If several buildings share the recipes, only the first one is registered.</summary>
        public void AddProductionBuilding(ProductionBuildingData building) => _buildingByRecipes.TryAdd(building.recipes!.itemId, building);

        public ProductionBuildingData? GetBuilding(BuildingRecipesData recipes) => _buildingByRecipes.GetValueOrDefault(recipes.itemId);

        /// <summary>Registers a recipe under the items that it produces. If an item has several recipes, only the first one is registered.</summary>
        public void AddRecipe(RecipeData recipe)
        {
            foreach (var stack in recipe.rewards)
                if (stack.stackType == StackType.Item)
                    _recipeByItem.TryAdd(stack.itemId, recipe);
        }

        public RecipeData? GetRecipe(ItemId itemId) => _recipeByItem.GetValueOrDefault(itemId);

        /// <summary>Registers a record under its icon. If several records share the icon, only the first one is registered.</summary>
        public void AddIcon(GameItem config)
        {
            if (!config.icon.IsNull())
                _configByIcon.TryAdd(config.icon.guid, config);
        }

        public GameItem? GetConfig(Icon icon) => _configByIcon.GetValueOrDefault(icon.guid);
    }
}
