using Corvane.Modules;

namespace Corvane;

/// <summary>
/// What the player does for the town week. The economy tells of every deed, and the rules of the current day say what it
/// is worth.
/// </summary>
public static partial class CoreEventBehaviour
{
    public static void TrySimpleDispatch<TEventType>(TEventType type, ItemId item, int count) where TEventType : struct, Enum =>
        Module.DispatchServerEvent(new Simple<TEventType>.SimpleEvent(type, item, count));

    /// <summary>A deed that earned points, for analytics.</summary>
    public struct EventSourceData
    {
        public string source;
        public ItemId itemId;
        public int stackCount;
        public int points;
    }

    /// <summary>A rule that gives points.</summary>
    public abstract class Base
    {
        /// <returns>Whether the deed is one that the rule is about, even if it earns nothing.</returns>
        public abstract bool TryProcess(BaseEvent data, out EventSourceData source);

        /// <summary>Something that was done a number of times.</summary>
        public abstract class BaseEvent(ItemId sourceItem, int count) : IServerEvent
        {
            public ItemId SourceItem { get; } = sourceItem;
            public int Count { get; } = count;
        }

        /// <summary>Something done with a recipe.</summary>
        public abstract class RecipeBaseEvent(RecipeData recipe, int count) : BaseEvent(ItemId.None, count)
        {
            public RecipeData Recipe { get; } = recipe;
        }
    }

    /// <summary>A rule about one kind of deed.</summary>
    public abstract class Base<TEvent> : Base where TEvent : Base.BaseEvent
    {
        public override bool TryProcess(BaseEvent data, out EventSourceData source)
        {
            source = default;
            if (data is not TEvent deed)
                return false;
            source = new() { points = CalculatePoints(deed), source = GetSource(deed), itemId = GetSourceItem(deed), stackCount = deed.Count };
            return true;
        }

        protected abstract int CalculatePoints(TEvent data);

        protected abstract string GetSource(TEvent data);

        protected virtual ItemId GetSourceItem(TEvent data) => data.SourceItem;
    }

    /// <summary>The same points for each time.</summary>
    public class Simple<TEventType>(int points, TEventType eventType) : Base<Simple<TEventType>.SimpleEvent> where TEventType : struct, Enum
    {
        protected override int CalculatePoints(SimpleEvent data) =>
            EqualityComparer<TEventType>.Default.Equals(data.EventTypeValue, eventType) ? points * data.Count : 0;

        protected override string GetSource(SimpleEvent data) => data.EventTypeValue.ToString();

        public sealed class SimpleEvent(TEventType type, ItemId item, int count) : BaseEvent(item, count)
        {
            public TEventType EventTypeValue { get; } = type;
        }
    }

    /// <summary>Adds up what the current days of all running town weeks give, where they are of that kind.</summary>
    static int SumOfDays<TDay>(Func<TDay, int> points) where TDay : CoreEventDayData
    {
        int sum = 0;
        foreach (var running in Promotions.InstanceReadonly.progress.Values)
            if (running is CoreEventPromoProgress { CurrentDayData: TDay day })
                sum += points(day);
        return sum;
    }
}
