namespace Corvane;

// The rules by which fields, animals and feed mills bring points in the town week, and the base class for all rules about recipes.
// The record of a day, such as CoreEventFieldDayData, lists the rules that apply on that day, and contains the numbers for them. SumOfDays finds the record.
// On other days of the week, it returns 0.
public static partial class CoreEventBehaviour
{
    /// <summary>The base class of rules for using recipes, such as sowing and harvesting a crop.</summary>
    /// <remarks>
    /// The class of an event says what the player has done. That is why there are several classes, although most contain the same data. For example, a
    /// <see cref="FieldHarvest.Event"/> reports a harvest, and only <see cref="FieldHarvest"/> gives points for it.
    /// Each rule also has a static <c>CalculatePoints</c>, with which the client shows the points before the server has confirmed them.
    /// </remarks>
    /// <param name="calculate">Returns the points for using a recipe a number of times.</param>
    public abstract class RecipeRule<TEvent>(Func<RecipeData, int, int> calculate) : Base<TEvent> where TEvent : Base.RecipeBaseEvent
    {
        protected sealed override int CalculatePoints(TEvent data) => calculate(data.Recipe, data.Count);

        // Analytics record this name, so the rules' classes can't be renamed.
        protected override string GetSource(TEvent data) => GetType().Name;

        /// <summary>Returns the recipe's first product, for analytics.</summary>
        protected override ItemId GetSourceItem(TEvent data) => data.Recipe.rewards.FirstStack().itemId;
    }

    /// <summary>Awards points for sowing: half as many as for harvesting.</summary>
    public sealed class FieldCrop() : RecipeRule<FieldCrop.Event>(CalculatePoints)
    {
        public static int CalculatePoints(RecipeData recipe, int count) => count * GetFieldPoints(recipe, share: .5f);

        public sealed class Event(RecipeData recipe, int count) : RecipeBaseEvent(recipe, count);
    }

    /// <summary>Awards points for harvesting.</summary>
    public sealed class FieldHarvest() : RecipeRule<FieldHarvest.Event>(CalculatePoints)
    {
        public static int CalculatePoints(RecipeData recipe, int count) => count * GetFieldPoints(recipe, share: 1);

        public sealed class Event(RecipeData recipe, int count) : RecipeBaseEvent(recipe, count);
    }

    /// <summary>Awards points for feeding animals.</summary>
    public sealed class FeedAnimals() : RecipeRule<FeedAnimals.Event>(CalculatePoints)
    {
        public static int CalculatePoints(RecipeData recipe, int count) => count * SumOfFeeds(recipe.cost, feed => feed.feedPoints);

        /// <summary>Returns the feed instead of the product. It is the recipe's first ingredient.</summary>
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

    /// <summary>Awards points for collecting feed from a mill. Mills have no recipes, so the event contains the feed itself.</summary>
    public sealed class MillCollect : Base<MillCollect.Event>
    {
        /// <summary>Returns the points for collecting a number of portions that all contain the same feed.</summary>
        public static int CalculatePoints(ItemStack[] stacks, int count) => count * SumOfFeeds(stacks, feed => feed.producePoints);

        protected override int CalculatePoints(Event data) => CalculatePoints(data.Stacks, data.Count);

        protected override string GetSource(Event data) => nameof(MillCollect);

        protected override ItemId GetSourceItem(Event data) => data.Stacks.FirstStack().itemId;

        public sealed class Event(ItemStack[] stacks, int count) : BaseEvent(ItemId.None, count)
        {
            public ItemStack[] Stacks { get; } = stacks;
        }
    }

    /// <summary>Returns the points for one field with a crop.</summary>
    /// <param name="recipe">The recipe of the crop.</param>
    /// <param name="share">The share of the points for harvesting the crop, such as 0.5 for sowing. The result is rounded up.</param>
    static int GetFieldPoints(RecipeData recipe, float share) => SumOfDays<CoreEventFieldDayData>(day =>
    {
        // Some crops have a fixed number of points.
        var fixedPoints = day.Cultures.Where(culture => culture.Check(recipe)).ToArray();
        if (fixedPoints.Length > 0)
            return fixedPoints.Sum(culture => RoundUp(culture.receivePoints * share));
        // For all others, the growing time counts.
        float secondsPerPoint = day.Koef;
        return RoundUp(recipe.duration.value * share / secondsPerPoint);
    });

    /// <summary>Adds up the points for all kinds of feed that are among the stacks.</summary>
    /// <remarks>The amounts in the stacks don't matter, because the points are for one feeding or one portion from the mill.</remarks>
    static int SumOfFeeds(ItemStack[] stacks, Func<CoreEventAnimalsDayData.FeedResource, int> points) => SumOfDays<CoreEventAnimalsDayData>(day =>
        day.FeedResources.Where(feed => Array.Exists(stacks, stack => feed.Check(stack.itemId))).Sum(points));
}
