namespace Corvane;

// Rules for fields, animals and feed mills, and the base class for all rules about recipes. Those for factories are in CoreEventBehaviour.Factories.cs.
public static partial class CoreEventBehaviour
{
    /// <summary>The base class of rules for actions with a recipe. Analytics record the name of the rule and the recipe's first product.</summary>
    /// <remarks>
    /// The type of an event decides which rules apply to it. That is why there are several types, although they contain the same data.
    /// Each rule also has a static <c>CalculatePoints</c>, with which the client shows the points before the server has confirmed them.
    /// </remarks>
    /// <param name="calculate">Returns the points for using a recipe a number of times.</param>
    public abstract class RecipeRule<TEvent>(Func<RecipeData, int, int> calculate) : Base<TEvent> where TEvent : Base.RecipeBaseEvent
    {
        protected sealed override int CalculatePoints(TEvent data) => calculate(data.Recipe, data.Count);

        protected override string GetSource(TEvent data) => GetType().Name;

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
    /// <param name="share">The share of the points for harvesting the crop. Each part is rounded up.</param>
    static int GetFieldPoints(RecipeData recipe, float share) => SumOfDays<CoreEventFieldDayData>(day =>
    {
        var named = day.Cultures.Where(culture => culture.Check(recipe)).ToArray();
        if (named.Length > 0)
            return named.Sum(culture => RoundUp(culture.receivePoints * share));
        // The day sets no points for this crop. Every Koef seconds of its growing time bring one.
        return RoundUp(recipe.duration.value * share / day.Koef);
    });

    /// <summary>Adds up the points for all kinds of feed that are among the stacks. The amounts in the stacks don't matter.</summary>
    static int SumOfFeeds(ItemStack[] stacks, Func<CoreEventAnimalsDayData.FeedResource, int> points) => SumOfDays<CoreEventAnimalsDayData>(day =>
        day.FeedResources.Where(feed => Array.Exists(stacks, stack => feed.Check(stack.itemId))).Sum(points));
}
