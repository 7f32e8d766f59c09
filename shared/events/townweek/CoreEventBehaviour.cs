using Corvane.Modules;

namespace Corvane;

/// <summary>The rules by which the player's actions bring points in the town week.</summary>
/// <remarks>Other modules report all actions as server events, and the rules of the current day determine the points.</remarks>
public static partial class CoreEventBehaviour
{
    /// <summary>Reports an action to the rules. It brings points only if a rule of the current day applies to it.</summary>
    public static void TrySimpleDispatch<TEventType>(TEventType type, ItemId item, int count) where TEventType : struct, Enum =>
        Module.DispatchServerEvent(new Simple<TEventType>.SimpleEvent(type, item, count));

    /// <summary>An action that has brought points, for analytics.</summary>
    public struct EventSourceData
    {
        public string source;
        public ItemId itemId;
        public int stackCount;
        public int points;
    }

    /// <summary>A rule that awards points for certain actions.</summary>
    public abstract class Base
    {
        /// <summary>Calculates the points for an action. The points from all rules of the day are added up.</summary>
        /// <returns>Whether the rule applies to this kind of action, even if the action brings no points.</returns>
        public abstract bool TryProcess(BaseEvent data, out EventSourceData source);

        /// <summary>The base class of server events that report an action of the player.</summary>
        public abstract class BaseEvent(ItemId sourceItem, int count) : IServerEvent
        {
            public ItemId SourceItem { get; } = sourceItem;
            public int Count { get; } = count;
        }

        /// <summary>An action with a recipe, such as sowing a crop or collecting a product.</summary>
        public abstract class RecipeBaseEvent(RecipeData recipe, int count) : BaseEvent(ItemId.None, count)
        {
            public RecipeData Recipe { get; } = recipe;
        }
    }

    /// <summary>The base class of rules that award points for one kind of action.</summary>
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

    /// <summary>A rule that awards a fixed number of points for one kind of action.</summary>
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

    /// <summary>Adds up the points for all town weeks whose current day is a <typeparamref name="TDay"/>.</summary>
    static int SumOfDays<TDay>(Func<TDay, int> points) where TDay : CoreEventDayData
    {
        int sum = 0;
        foreach (var running in Promotions.InstanceReadonly.progress.Values)
            if (running is CoreEventPromoProgress { CurrentDayData: TDay day })
                sum += points(day);
        return sum;
    }

    static int RoundUp(float points) => IntMath.Truncate(MathF.Ceiling(points));
}
