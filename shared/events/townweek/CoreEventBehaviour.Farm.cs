namespace Corvane;

// Rules for fields, animals, feed mills and factories. The points depend on what is produced.
public static partial class CoreEventBehaviour
{
    /// <summary>The base class of rules for actions with a recipe. Analytics record the name of the rule and the recipe's first product.</summary>
    /// <remarks>Each rule also has a static <c>CalculatePoints</c>, with which the client shows the points before the server has confirmed them.</remarks>
    /// <param name="calculate">Returns the points for using a recipe a number of times.</param>
    public abstract class RecipeRule<TEvent>(Func<RecipeData, int, int> calculate) : Base<TEvent> where TEvent : Base.RecipeBaseEvent
    {
        protected sealed override int CalculatePoints(TEvent data) => calculate(data.Recipe, data.Count);

        protected override string GetSource(TEvent data) => GetType().Name;

        protected override ItemId GetSourceItem(TEvent data) => data.Recipe.rewards.FirstStack().itemId;
    }

    /// <summary>Awards points for sowing.</summary>
    public sealed class FieldCrop() : RecipeRule<FieldCrop.Event>(CalculatePoints)
    {
        /// <summary>Sowing brings this share of the points for harvesting.</summary>
        const float SowingShare = 0.5f;

        /// <summary>Returns the points that sowing a crop would bring now.</summary>
        public static int CalculatePoints(RecipeData recipe, int count) => count * SumOfDays<CoreEventFieldDayData>(day => GetPoints(day, recipe, SowingShare));

        /// <summary>Returns the points for a crop. <paramref name="share"/> is 1 for harvesting.</summary>
        /// <remarks>If the day sets no points for the crop, every <see cref="CoreEventFieldDayData.Koef"/> seconds of growing time bring one.</remarks>
        internal static int GetPoints(CoreEventFieldDayData day, RecipeData recipe, float share)
        {
            var named = day.Cultures.Where(culture => culture.Check(recipe)).ToArray();
            return named.Length > 0 ? named.Sum(culture => RoundUp(culture.receivePoints * share)) : RoundUp(recipe.duration.value * share / day.Koef);
        }

        public sealed class Event(RecipeData recipe, int count) : RecipeBaseEvent(recipe, count);
    }

    /// <summary>Awards points for harvesting.</summary>
    public sealed class FieldHarvest() : RecipeRule<FieldHarvest.Event>(CalculatePoints)
    {
        /// <summary>Returns the points that harvesting a crop would bring now.</summary>
        public static int CalculatePoints(RecipeData recipe, int count) =>
            count * SumOfDays<CoreEventFieldDayData>(day => FieldCrop.GetPoints(day, recipe, 1));

        public sealed class Event(RecipeData recipe, int count) : RecipeBaseEvent(recipe, count);
    }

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

    /// <summary>Awards points for production in one kind of factory: the <see cref="CoreEventRecycleDayData.targetRecipes"/> of the current day.</summary>
    public sealed class Recycle() : RecipeRule<Factory.Event>(CalculatePoints)
    {
        /// <inheritdoc cref="Factory.CalculatePoints(RecipeData, int)"/>
        /// <remarks>Unlike other rules, this one rounds only the total, because short recipes bring less than one point.</remarks>
        public static int CalculatePoints(RecipeData recipe, int count) => SumOfDays<CoreEventRecycleDayData>(day =>
            day.targetRecipes is { } target && target.itemId == recipe.ItemId ? RoundUp(day.koef * count * recipe.duration.value / 60) : 0);

        protected override string GetSource(Factory.Event data) => nameof(Recycle) + data.type;
    }

    /// <summary>Awards points for feeding animals.</summary>
    public sealed class FeedAnimals() : RecipeRule<FeedAnimals.Event>(CalculatePoints)
    {
        public static int CalculatePoints(RecipeData recipe, int count) => count * SumOfFeeds(recipe.cost, feed => feed.feedPoints);

        /// <summary>Returns the feed, which is the recipe's first ingredient.</summary>
        protected override ItemId GetSourceItem(Event data) => data.Recipe.cost.FirstStack().itemId;

        public sealed class Event(RecipeData recipe, int count) : RecipeBaseEvent(recipe, count);
    }

    /// <summary>Awards points for collecting what animals produce.</summary>
    public sealed class ReceiveAnimals() : RecipeRule<ReceiveAnimals.Event>(CalculatePoints)
    {
        public static int CalculatePoints(RecipeData recipe, int count) =>
            count * SumOfDays<CoreEventAnimalsDayData>(day => recipe.rewards.Sum(stack => GetPoints(day, stack)));

        static int GetPoints(CoreEventAnimalsDayData day, ItemStack product) =>
            day.AnimalResources.Where(resource => resource.Check(product.itemId)).Sum(resource => resource.points * product.amount);

        public sealed class Event(RecipeData recipe, int count) : RecipeBaseEvent(recipe, count);
    }

    /// <summary>Awards points for collecting feed from a mill.</summary>
    public sealed class MillCollect : Base<MillCollect.Event>
    {
        public static int CalculatePoints(ItemStack[] stacks, int count) => count * SumOfFeeds(stacks, feed => feed.producePoints);

        protected override int CalculatePoints(Event data) => CalculatePoints(data.Stacks, data.Count);

        protected override string GetSource(Event data) => nameof(MillCollect);

        protected override ItemId GetSourceItem(Event data) => data.Stacks.FirstStack().itemId;

        public sealed class Event(ItemStack[] stacks, int count) : BaseEvent(ItemId.None, count)
        {
            public ItemStack[] Stacks { get; } = stacks;
        }
    }

    /// <summary>Adds up the points for all kinds of feed that are among the stacks. The amounts in the stacks don't matter.</summary>
    static int SumOfFeeds(ItemStack[] stacks, Func<CoreEventAnimalsDayData.FeedResource, int> points) => SumOfDays<CoreEventAnimalsDayData>(day =>
        day.FeedResources.Where(feed => Array.Exists(stacks, stack => feed.Check(stack.itemId))).Sum(points));

    static int RoundUp(float points) => IntMath.Truncate(MathF.Ceiling(points));
}
