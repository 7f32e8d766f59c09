namespace Corvane;

// Rules for fields, animals, feed mills and factories. The points depend on what is produced.
public static partial class CoreEventBehaviour
{
    public sealed class FieldCrop : Base<FieldCrop.Event>
    {
        /// <summary>Returns the points that sowing a crop would bring now.</summary>
        public static int CalculatePoints(RecipeData recipe, int count) => count * SumOfDays<CoreEventFieldDayData>(day => GetPoints(day, recipe, 0.5f));

        protected override int CalculatePoints(Event data) => CalculatePoints(data.Recipe, data.Count);
        protected override string GetSource(Event data) => nameof(FieldCrop);
        protected override ItemId GetSourceItem(Event data) => data.Recipe.rewards.FirstStack().itemId;

        /// <summary>Returns the points for a crop. <paramref name="share"/> is 1 for harvesting and 0.5 for sowing.</summary>
        /// <remarks>If the day doesn't define points for the crop, they depend on its growing time.</remarks>
        internal static int GetPoints(CoreEventFieldDayData day, RecipeData recipe, float share)
        {
            var named = day.Cultures.Where(culture => culture.Check(recipe)).ToArray();
            return named.Length > 0 ? named.Sum(culture => RoundUp(culture.receivePoints * share)) : RoundUp(recipe.duration.value * share / day.Koef);
        }

        public sealed class Event(RecipeData recipe, int count) : RecipeBaseEvent(recipe, count);
    }

    public sealed class FieldHarvest : Base<FieldHarvest.Event>
    {
        /// <summary>Returns the points that harvesting a crop would bring now.</summary>
        public static int CalculatePoints(RecipeData recipe, int count) =>
            count * SumOfDays<CoreEventFieldDayData>(day => FieldCrop.GetPoints(day, recipe, 1));

        protected override int CalculatePoints(Event data) => CalculatePoints(data.Recipe, data.Count);
        protected override string GetSource(Event data) => nameof(FieldHarvest);
        protected override ItemId GetSourceItem(Event data) => data.Recipe.rewards.FirstStack().itemId;

        public sealed class Event(RecipeData recipe, int count) : RecipeBaseEvent(recipe, count);
    }

    public sealed class Factory : Base<Factory.Event>
    {
        /// <summary>Returns the points for using a recipe <paramref name="count"/> times. The number of items that each use produces doesn't matter.</summary>
        public static int CalculatePoints(RecipeData recipe, int count) => count * SumOfDays<CoreEventFactoryDayData>(day =>
            recipe.rewards.Sum(stack => stack.item is { complexity: var complexity } ? RoundUp(complexity * complexity * day.koef) : 0));

        protected override int CalculatePoints(Event data) => CalculatePoints(data.Recipe, data.Count);
        protected override string GetSource(Event data) => nameof(Factory) + data.type;
        protected override ItemId GetSourceItem(Event data) => data.Recipe.rewards.FirstStack().itemId;

        public sealed class Event(RecipeData recipe, int count, Event.Type type) : RecipeBaseEvent(recipe, count)
        {
            public enum Type
            {
                Collect = 0,
                Add = 1,
            }

            public Type type { get; } = type;
        }
    }

    /// <summary>Awards points for production in one kind of factory: the <see cref="CoreEventRecycleDayData.targetRecipes"/> of the current day.</summary>
    public sealed class Recycle : Base<Factory.Event>
    {
        public static int CalculatePoints(RecipeData recipe, int count) => SumOfDays<CoreEventRecycleDayData>(day =>
            day.targetRecipes is { } target && target.itemId == recipe.ItemId ? RoundUp(day.koef * count * recipe.duration.value / 60) : 0);

        protected override int CalculatePoints(Factory.Event data) => CalculatePoints(data.Recipe, data.Count);
        protected override string GetSource(Factory.Event data) => nameof(Recycle) + data.type;
        protected override ItemId GetSourceItem(Factory.Event data) => data.Recipe.rewards.FirstStack().itemId;
    }

    public sealed class FeedAnimals : Base<FeedAnimals.Event>
    {
        public static int CalculatePoints(RecipeData recipe, int count) => count * SumOfDays<CoreEventAnimalsDayData>(day =>
            day.FeedResources.Where(feed => Array.Exists(recipe.cost, stack => feed.Check(stack.itemId))).Sum(feed => feed.feedPoints));

        protected override int CalculatePoints(Event data) => CalculatePoints(data.Recipe, data.Count);
        protected override string GetSource(Event data) => nameof(FeedAnimals);
        protected override ItemId GetSourceItem(Event data) => data.Recipe.cost.FirstStack().itemId;

        public sealed class Event(RecipeData recipe, int count) : RecipeBaseEvent(recipe, count);
    }

    public sealed class ReceiveAnimals : Base<ReceiveAnimals.Event>
    {
        public static int CalculatePoints(RecipeData recipe, int count) => count * SumOfDays<CoreEventAnimalsDayData>(day =>
            day.AnimalResources.Sum(resource => recipe.rewards.Where(stack => resource.Check(stack.itemId)).Sum(stack => resource.points * stack.amount)));

        protected override int CalculatePoints(Event data) => CalculatePoints(data.Recipe, data.Count);
        protected override string GetSource(Event data) => nameof(ReceiveAnimals);
        protected override ItemId GetSourceItem(Event data) => data.Recipe.rewards.FirstStack().itemId;

        public sealed class Event(RecipeData recipe, int count) : RecipeBaseEvent(recipe, count);
    }

    public sealed class MillCollect : Base<MillCollect.Event>
    {
        public static int CalculatePoints(ItemStack[] stacks, int count) => count * SumOfDays<CoreEventAnimalsDayData>(day =>
            day.FeedResources.Where(feed => Array.Exists(stacks, stack => feed.Check(stack.itemId))).Sum(feed => feed.producePoints));

        protected override int CalculatePoints(Event data) => CalculatePoints(data.Stacks, data.Count);
        protected override string GetSource(Event data) => nameof(MillCollect);
        protected override ItemId GetSourceItem(Event data) => data.Stacks.FirstStack().itemId;

        public sealed class Event(ItemStack[] stacks, int count) : BaseEvent(ItemId.None, count)
        {
            public ItemStack[] Stacks { get; } = stacks;
        }
    }

    static int RoundUp(float points) => IntMath.Truncate(MathF.Ceiling(points));
}
