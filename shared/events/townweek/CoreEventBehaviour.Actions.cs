/*
 * Turns the player's work into events for the town week. Work with recipes and the feed mill has
 * its own event classes, which carry the recipe or the item stacks. Building and buying animals
 * need no such details, so their TryDispatch methods filter the call and pass an enum value with a
 * count of 1 to TrySimpleDispatch.
 */
namespace Corvane;

// What the economy reports to the great event.
public static partial class CoreEventBehaviour
{
    /// <summary>Something done with a recipe.</summary>
    public abstract class RecipeBaseEvent(RecipeData recipe, int count) : BaseEvent(ItemId.None, count)
    {
        /// <summary>
        /// The base class gets ItemId.None, so the item must be found through this recipe.
        /// </summary>
        public RecipeData Recipe { get; } = recipe;
    }

    public static class Factory
    {
        public sealed class Event(RecipeData recipe, int count, Event.Type type) : RecipeBaseEvent(recipe, count)
        {
            public enum Type
            {
                Collect = 0,
                Add = 1,
            }

            /// <summary>
            /// Tells collecting from adding, which share this event class.
            /// </summary>
            public Type type { get; } = type;
        }
    }

    public static class FieldCrop
    {
        public sealed class Event(RecipeData recipe, int count) : RecipeBaseEvent(recipe, count);
    }

    public static class FieldHarvest
    {
        public sealed class Event(RecipeData recipe, int count) : RecipeBaseEvent(recipe, count);
    }

    public static class FeedAnimals
    {
        public sealed class Event(RecipeData recipe, int count) : RecipeBaseEvent(recipe, count);
    }

    public static class ReceiveAnimals
    {
        public sealed class Event(RecipeData recipe, int count) : RecipeBaseEvent(recipe, count);
    }

    public static class MillCollect
    {
        public sealed class Event(ItemStack[] stacks, int count) : BaseEvent(ItemId.None, count)
        {
            /// <summary>
            /// The count is passed separately and isn't computed from these stacks.
            /// </summary>
            public ItemStack[] Stacks { get; } = stacks;
        }
    }

    public static class StartBuild
    {
        /// <summary>Decorations, trees and fields are no buildings to the event.</summary>
        public static void TryDispatch(PlayerEntityData entity)
        {
            if (CountsAsBuilding(entity))
                TrySimpleDispatch(CoreEventBuilderDayData.EventType.StartBuild, ItemId.None, 1);
        }
    }

    public static class EndBuild
    {
        /// <inheritdoc cref="StartBuild.TryDispatch"/>
        public static void TryDispatch(PlayerBuilding building)
        {
            if (CountsAsBuilding(building.data))
                TrySimpleDispatch(CoreEventBuilderDayData.EventType.EndBuild, ItemId.None, 1);
        }
    }

    public static class BuyAnimal
    {
        public static void TryDispatch(ItemSource source)
        {
            // Other sources are ignored. The enum has no value named after purchases, so they are
            // reported as Slots.
            if (source == ItemSource.Animals)
                TrySimpleDispatch(CoreEventAnimalsDayData.EventType.Slots, ItemId.None, 1);
        }
    }

    /// <summary>
    /// Works by exclusion: a production building with other recipes counts, and so does a new kind
    /// of entity until it is listed here. Null matches neither pattern, so it counts too.
    /// </summary>
    static bool CountsAsBuilding(PlayerEntityData? entity) =>
        entity is not (DecorData or ProductionBuildingData { recipes: TreeRecipesData or FarmRecipesData });
}
