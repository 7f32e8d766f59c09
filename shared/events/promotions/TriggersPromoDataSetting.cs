namespace Corvane;

/// <summary>Starts a promotion after something that the player did.</summary>
public class TriggersPromoDataSetting : PromoDataSetting
{
    public const string TRIGGERS_PARAM_NAME = nameof(triggers);

    public TriggerSettings[] triggers = [];

    public TriggerSettings[] Triggers => triggers;

    /// <param name="flags">What has happened.</param>
    /// <param name="delta">By how much, where that can be said.</param>
    /// <param name="targetTrigger">The first trigger that fits.</param>
    public bool TryCheck(PromoTriggers flags, int? delta, out PromoTriggers? targetTrigger)
    {
        targetTrigger = triggers.FirstOrDefault(trigger => trigger.Check(flags, delta))?.trigger;
        return targetTrigger != null;
    }

    public class TriggerSettings
    {
        public const string TRIGGER_PARAM_NAME = nameof(trigger);
        public const string EXTRA_PARAM_NAME = nameof(extra);

        public PromoTriggers trigger;
        public ExtraRequirement[] extra = [];

        public PromoTriggers Trigger => trigger;

        /// <summary>All of the trigger has happened, and by as much as is asked for.</summary>
        public bool Check(PromoTriggers flags, int? delta) =>
            flags.HasFlag(trigger) && (delta is not { } amount || extra.All(requirement => requirement.Check(amount)));

        public struct ExtraRequirement
        {
            public const string COMPARE_TYPE_PARAM_NAME = nameof(compareType);
            public const string TARGET_VALUE_PARAM_NAME = nameof(targetValue);

            public CompareType compareType;

            /// <summary>0 for any value.</summary>
            public int targetValue;

            public readonly bool Check(int value) => !Extensions.CompareResult(compareType, value, targetValue);
        }
    }
}
