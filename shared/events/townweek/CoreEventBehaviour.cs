using Corvane.Modules;

namespace Corvane;

/// <summary>The rules by which the player's actions bring points in the town week.</summary>
/// <remarks>
/// <para>Other modules report all actions as server events, and the rules of the current day determine the points.</para>
/// <para>
/// For example, one of the rules of the builders' day is <c>new Simple&lt;EventType&gt;(storageUpgradePoints, EventType.UpgradeStorage)</c>. When the player
/// enlarges the barn, the wallet calls <c>TrySimpleDispatch(EventType.UpgradeStorage, ItemId.None, 1)</c>, and the rule gives the points.
/// </para>
/// <para>This file contains the base classes. The other files of this class contain the rules for the farm, the factories and the town.</para>
/// </remarks>
public static partial class CoreEventBehaviour
{
    /// <summary>Reports an action for <see cref="Simple{TEventType}"/> rules. It brings points only if the current day has such a rule for it.</summary>
    /// <param name="type">The action. Each day has an enumeration of its own for them.</param>
    /// <param name="item">The item that the action was about, for analytics.</param>
    /// <param name="count">How many times the action counts.</param>
    public static void TrySimpleDispatch<TEventType>(TEventType type, ItemId item, int count) where TEventType : struct, Enum =>
        Module.DispatchServerEvent(new Simple<TEventType>.SimpleEvent(type, item, count));

    /// <summary>What a rule has given for an action. Analytics report it only if there were any points.</summary>
    public struct EventSourceData
    {
        /// <summary>The name of the action.</summary>
        public string source;

        public ItemId itemId;
        public int stackCount;
        public int points;
    }

    /// <summary>A rule that awards points for certain actions.</summary>
    public abstract class Base
    {
        /// <summary>Calculates the points for an action. The points from all rules of the day are added up.</summary>
        /// <returns>Whether the rule knows this class of events. The points can still be 0.</returns>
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

    /// <summary>The base class of rules that award points for one class of events.</summary>
    public abstract class Base<TEvent> : Base where TEvent : Base.BaseEvent
    {
        public override bool TryProcess(BaseEvent data, out EventSourceData source)
        {
            source = default;
            if (data is not TEvent action)
                return false;
            source = new() { points = CalculatePoints(action), source = GetSource(action), itemId = GetSourceItem(action), stackCount = action.Count };
            return true;
        }

        protected abstract int CalculatePoints(TEvent data);

        /// <summary>Returns the name of the action for analytics.</summary>
        protected abstract string GetSource(TEvent data);

        /// <summary>Returns the item that the action was about, for analytics.</summary>
        protected virtual ItemId GetSourceItem(TEvent data) => data.SourceItem;
    }

    /// <summary>A rule that awards a fixed number of points for one action.</summary>
    /// <typeparam name="TEventType">The enumeration with the actions of the rule's day.</typeparam>
    /// <param name="points">The points for each time that the player does it.</param>
    /// <param name="eventType">The action. All others of the same enumeration bring 0 points.</param>
    public class Simple<TEventType>(int points, TEventType eventType) : Base<Simple<TEventType>.SimpleEvent> where TEventType : struct, Enum
    {
        protected override int CalculatePoints(SimpleEvent data) =>
            EqualityComparer<TEventType>.Default.Equals(data.EventTypeValue, eventType) ? points * data.Count : 0;

        protected override string GetSource(SimpleEvent data) => data.EventTypeValue.ToString();

        /// <summary>An action that needs no further data. <see cref="TrySimpleDispatch{TEventType}"/> reports it.</summary>
        public sealed class SimpleEvent(TEventType type, ItemId item, int count) : BaseEvent(item, count)
        {
            public TEventType EventTypeValue { get; } = type;
        }
    }

    // The rules in the other files calculate their points with these two methods.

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
