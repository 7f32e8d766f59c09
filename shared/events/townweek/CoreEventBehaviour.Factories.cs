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

        /// <summary>Returns the points for a product. They rise with its price, because the prices of items grow with the square of their complexity.</summary>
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
    public sealed class Recycle() : RecipeRule<Factory.Event>(CalculatePoints)
    {
        /// <summary>Returns the points for using a recipe <paramref name="count"/> times, or 0 if it belongs to another factory.</summary>
        public static int CalculatePoints(RecipeData recipe, int count) => SumOfDays<CoreEventRecycleDayData>(day =>
        {
            // All recipes of a factory are in one record, which is the day's target. The ItemId of a recipe is the id of its record.
            if (day.targetRecipes?.itemId != recipe.ItemId)
                return 0;
            // The duration is in seconds, and koef is the number of points for a minute.
            float points = day.koef * count * recipe.duration.value / GameTime.MINUTE;
            // Only the total is rounded, because a short recipe can bring less than one point.
            return RoundUp(points);
        });

        protected override string GetSource(Factory.Event data) => nameof(Recycle) + data.type;
    }
}
