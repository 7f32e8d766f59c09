namespace Corvane;

// Rules for factories. On one day of the town week, all factories bring points, and on another day only those of one kind.
public static partial class CoreEventBehaviour
{
    /// <summary>Awards points for starting production in a factory, and again for collecting the products.</summary>
    public sealed class Factory() : RecipeRule<Factory.Event>(CalculatePoints)
    {
        /// <summary>Returns the points for using a recipe <paramref name="count"/> times. The number of items that each use produces doesn't matter.</summary>
        public static int CalculatePoints(RecipeData recipe, int count) =>
            count * SumOfDays<CoreEventFactoryDayData>(day => recipe.rewards.Sum(stack => GetPoints(day, stack.item)));

        protected override string GetSource(Event data) => nameof(Factory) + data.type;

        static int GetPoints(CoreEventFactoryDayData day, ItemData? product) =>
            product is null ? 0 : RoundUp(product.complexity * product.complexity * day.koef);

        public sealed class Event(RecipeData recipe, int count, Event.Type type) : RecipeBaseEvent(recipe, count)
        {
            /// <summary>Whether the player has collected products or started a recipe.</summary>
            public enum Type
            {
                Collect = 0,
                Add = 1,
            }

            public Type type { get; } = type;
        }
    }

    /// <summary>Awards points for production in one kind of factory, for each minute that the recipe takes.</summary>
    /// <remarks>The day's <see cref="CoreEventRecycleDayData.targetRecipes"/> are the recipes of that factory.</remarks>
    public sealed class Recycle() : RecipeRule<Factory.Event>(CalculatePoints)
    {
        /// <inheritdoc cref="Factory.CalculatePoints(RecipeData, int)"/>
        public static int CalculatePoints(RecipeData recipe, int count) => SumOfDays<CoreEventRecycleDayData>(day =>
        {
            bool isTarget = day.targetRecipes is { } recipes && recipes.itemId == recipe.ItemId;
            // Rounds only the total, because short recipes bring less than one point.
            return isTarget ? RoundUp(day.koef * count * recipe.duration.value / GameTime.MINUTE) : 0;
        });

        protected override string GetSource(Factory.Event data) => nameof(Recycle) + data.type;
    }
}
