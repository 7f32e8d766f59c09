namespace Corvane;

public static partial class Validation
{
    /// <summary>The lowest level at which something is needed or given, and the item that says so.</summary>
    public sealed record Usage(int Level, GameItem Config)
    {
        public override string ToString() => $"на уровне <b>{Level}</b> в <b>{Config.assetName}</b>";
    }

    /// <summary>What the items of a set say about each other, gathered before any of them is checked.</summary>
    public sealed class Context
    {
        /// <summary>Places in the city that were met.</summary>
        public readonly OrderedHashSet<SceneId> slotSceneIds = new();

        readonly Dictionary<ItemId, Usage> _required = [];
        readonly Dictionary<ItemId, Usage> _received = [];
        readonly Dictionary<ItemId, ProductionBuildingData> _buildingByRecipes = [];
        readonly Dictionary<ItemId, RecipeData> _recipeByItem = [];
        readonly Dictionary<string, GameItem> _configByIcon = [];

        /// <summary>Notes that an item needs the stack, or gives it, from a player level on.</summary>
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

        /// <summary>The first building that uses the recipes counts.</summary>
        public void AddProductionBuilding(ProductionBuildingData building) => _buildingByRecipes.TryAdd(building.recipes!.itemId, building);

        public ProductionBuildingData? GetBuilding(BuildingRecipesData recipes) => _buildingByRecipes.GetValueOrDefault(recipes.itemId);

        /// <summary>The first recipe for an item counts.</summary>
        public void AddRecipe(RecipeData recipe)
        {
            foreach (var stack in recipe.rewards)
                if (stack.stackType == StackType.Item)
                    _recipeByItem.TryAdd(stack.itemId, recipe);
        }

        public RecipeData? GetRecipe(ItemId itemId) => _recipeByItem.GetValueOrDefault(itemId);

        /// <summary>The first item with the icon counts.</summary>
        public void AddIcon(GameItem config)
        {
            if (!config.icon.IsNull())
                _configByIcon.TryAdd(config.icon.guid, config);
        }

        public GameItem? GetConfig(Icon icon) => _configByIcon.GetValueOrDefault(icon.guid);
    }
}
