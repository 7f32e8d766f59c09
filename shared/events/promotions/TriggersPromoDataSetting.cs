namespace Corvane;

/// <summary>Starts a promotion after certain actions of the player, for example when the player has spent at least 100 coins.</summary>
/// <remarks>Content files set the fields of this class and its nested classes. The constants name these fields for the configuration editor.</remarks>
public class TriggersPromoDataSetting : PromoDataSetting
{
    public const string TRIGGERS_PARAM_NAME = nameof(triggers);

    public TriggerSettings[] triggers = [];

    public TriggerSettings[] Triggers => triggers;

    /// <summary>Finds the first trigger that fits the player's latest actions.</summary>
    /// <param name="flags">The actions.</param>
    /// <param name="delta">The amount, for actions that have one, such as spending coins.</param>
    /// <param name="targetTrigger">The trigger, or null if none fits.</param>
    public bool TryCheck(PromoTriggers flags, int? delta, out PromoTriggers? targetTrigger)
    {
        targetTrigger = triggers.FirstOrDefault(trigger => trigger.Check(flags, delta))?.trigger;
        return targetTrigger != null;
    }

    /// <summary>An action, or several at once, after which the promotion starts.</summary>
    public class TriggerSettings
    {
        public const string TRIGGER_PARAM_NAME = nameof(trigger);
        public const string EXTRA_PARAM_NAME = nameof(extra);

        /// <summary>The action. If there are several, all must have happened. Without a value, any action starts the promotion.</summary>
        public PromoTriggers trigger;

        /// <summary>The conditions for the amount. All of them must be met.</summary>
        public ExtraRequirement[] extra = [];

        public PromoTriggers Trigger => trigger;

        /// <summary>Returns whether the player's actions include this trigger and meet its <see cref="extra"/> requirements.</summary>
        /// <param name="flags">The player's actions.</param>
        /// <param name="delta">The amount to check, such as the coins spent. If it is null, the requirements are ignored.</param>
        public bool Check(PromoTriggers flags, int? delta)
        {
            if (!flags.HasFlag(trigger))
                return false;
            return delta is not { } amount || extra.All(requirement => requirement.Check(amount));
        }

        /// <summary>A condition for the amount of an action, such as "at least 100".</summary>
        public struct ExtraRequirement
        {
            public const string COMPARE_TYPE_PARAM_NAME = nameof(compareType);
            public const string TARGET_VALUE_PARAM_NAME = nameof(targetValue);

            public CompareType compareType;

            /// <summary>The value to compare with the amount spent or, for energy, the amount left. If it is 0, any amount fits.</summary>
            public int targetValue;

            /// <summary>Returns whether an amount meets the condition. <see cref="Extensions.IsMet"/> also accepts any amount if the target is 0.</summary>
            public readonly bool Check(int value) => compareType.IsMet(value, targetValue);
        }
    }
}
