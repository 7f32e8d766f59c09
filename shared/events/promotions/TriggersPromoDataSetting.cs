namespace Corvane;

/// <summary>Starts a promotion after certain actions of the player, for example when the player has spent at least 100 coins.</summary>
/// <remarks>
/// Content files set the public fields, and the properties with the same names return them. The constants name the fields for the configuration editor.
/// </remarks>
public class TriggersPromoDataSetting : PromoDataSetting
{
    public const string TRIGGERS_PARAM_NAME = nameof(triggers);

    /// <summary>The triggers. Each of them can start the promotion.</summary>
    public TriggerSettings[] triggers = [];

    public TriggerSettings[] Triggers => triggers;

    /// <summary>Finds the first trigger that fits the player's latest actions.</summary>
    /// <param name="flags">The actions.</param>
    /// <param name="delta">The amount, for actions that have one, such as spending coins.</param>
    /// <param name="targetTrigger">The trigger, or null if the result is false.</param>
    /// <returns>Whether there is such a trigger.</returns>
    public bool TryCheck(PromoTriggers flags, int? delta, out PromoTriggers? targetTrigger)
    {
        targetTrigger = triggers.FirstOrDefault(trigger => trigger.Check(flags, delta))?.trigger;
        return targetTrigger != null;
    }

    /// <summary>An action after which the promotion starts, and conditions for its amount.</summary>
    public class TriggerSettings
    {
        public const string TRIGGER_PARAM_NAME = nameof(trigger);
        public const string EXTRA_PARAM_NAME = nameof(extra);

        /// <summary>The action. If the value contains several, all must have happened at once. If it is 0, any action starts the promotion.</summary>
        public PromoTriggers trigger;

        /// <summary>The conditions for the amount. All of them must be met. They are ignored for actions without an amount.</summary>
        public ExtraRequirement[] extra = [];

        public PromoTriggers Trigger => trigger;

        /// <summary>Returns whether the player's latest actions fit this trigger.</summary>
        /// <param name="flags">The actions.</param>
        /// <param name="delta">The amount to check with <see cref="extra"/>, such as the coins spent, or null if the actions have none.</param>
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

            /// <summary>How the amount is compared with the <see cref="targetValue"/>.</summary>
            public CompareType compareType;

            /// <summary>The value to compare with the amount spent or, for energy, the amount left. If it is 0, any amount fits.</summary>
            public int targetValue;

            public readonly bool Check(int value) => compareType.IsMet(value, targetValue);
        }
    }
}
