namespace Corvane;

// Checks the tale when the game data is loaded.
public partial class TaleData
{
    /// <summary>Registers that the tale needs its own two items, and also that it gives them.</summary>
    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        foreach (var item in new[] { costItem, rewardItem })
        {
            if (item is null)
                continue;
            context.AddUsage(ItemStack.SpecialItem(item, 1), this, level, required: true);
            context.AddUsage(ItemStack.SpecialItem(item, 1), this, level, required: false);
        }
    }

    /// <inheritdoc/>
    /// <remarks>The errors are written for the game designers, in their language.</remarks>
    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        bool isOnlyPlanned = !enabled && elements.Length == 0;
        if (isOnlyPlanned)
            return;
        Check(costItem is not null, "Не задан айтем цены"); // "The cost item is missing"
        Check(rewardItem is not null, "Не задан айтем награды"); // "The reward item is missing"
        Check(rewards.Length > 0, "Не задана награда"); // "The reward is missing"
        Check(AreRewardsInOrder(), "Прогресс наград должен возрастать"); // "The progress of the rewards must rise"
        bool hasAtMostOneLastChance = elements.OfType<LastChanceTaleActionData>().Count() <= 1;
        Check(hasAtMostOneLastChance, $"Добавлено больше одного задания типа {nameof(LastChanceTaleActionData)}"); // "More than one action of type …"

        void Check(bool isCorrect, string error)
        {
            if (!isCorrect)
                result.LogError(error, Validation.Flags.Default);
        }
    }

    /// <summary>Returns whether each chest requires more progress than the one before it, and none a negative progress.</summary>
    bool AreRewardsInOrder() =>
        rewards is not [{ amount: < 0 }, ..] && rewards.Zip(rewards.Skip(1)).All(pair => pair.First.amount < pair.Second.amount);
}
