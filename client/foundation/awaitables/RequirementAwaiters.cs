namespace Corvane;

public static partial class Await
{
    /// <summary>Waits until a requirement is met, but not for those that follow it in <see cref="Requirement.next"/>.</summary>
    /// <remarks>Never completes for types that aren't listed here. Can end too early for promotions: see <see cref="UntilPeriod"/>.</remarks>
    public static IAwaitable GetSingleRequirementAwaiter(Requirement requirement) => requirement.type switch
    {
        Requirement.Type.Level when requirement.value > 0 => Until<Inventory>(requirement), // Level 0 isn't a valid requirement.
        Requirement.Type.StorageLevel or Requirement.Type.HaveItem => Until<Inventory>(requirement),
        Requirement.Type.Population or Requirement.Type.District or Requirement.Type.CityBuildingLevel => Until<PlayerCity>(requirement),
        Requirement.Type.Tutorial => Until<Tutorial>(requirement),
        Requirement.Type.QuestCanComplete or Requirement.Type.QuestCompleted => Until<Quests>(requirement),
        Requirement.Type.Tale => Until<Tales>(requirement),
        Requirement.Type.LevelOrTutorial => new ListOfAwaitableAny([Until<Inventory>(requirement), Until<Tutorial>(requirement)]),
        Requirement.Type.PromoState or Requirement.Type.LockedOnEventSchedule => Until<Promotions>(requirement),
        // If the target is true, the requirement is met before the date, otherwise after it.
        Requirement.Type.Date when (bool)requirement.target! => BeforeDeadline(new(requirement.value)),
        Requirement.Type.Date or Requirement.Type.Timestamp => new Timestamp(requirement.value).GetAwaiter(),
        Requirement.Type.SeasonPassPlayerTimeFromStart => Until<SeasonPass>(requirement),
        Requirement.Type.PromotionTimeFromStart => UntilPeriod((PromoFromStartData)requirement.target!),
        _ => NeverAwaitable.Instance,
    };

    static IAwaitable Until<T>(Requirement requirement) where T : Module<T> => GetAwaiter<T>(_ => requirement.IsMet);

    /// <summary>Completes at once or, after the deadline, never, because the requirement can't be met any more.</summary>
    static IAwaitable BeforeDeadline(Timestamp deadline) => deadline.Passed ? NeverAwaitable.Instance : AlwaysAwaitable.Instance;

    /// <summary>Waits until a period after the start of a promotion begins.</summary>
    static IAwaitable UntilPeriod(PromoFromStartData period)
    {
        // Before the promotion has started, its times are unknown. The wait then ends with the start, and the caller must check the requirement again.
        if (period.Begin is not { } begin)
            return GetAwaiter<Promotions>(promotions => promotions.progress.ContainsKey(period.targetPromo));
        return period.IsOver ? NeverAwaitable.Instance : begin.GetAwaiter();
    }
}
