namespace Corvane;

public static partial class Await
{
    /// <summary>Waits until a requirement is met, but not for those that follow it in <see cref="Requirement.next"/>.</summary>
    /// <remarks>The wait never completes for types that aren't listed here, and for level 0, which isn't a valid requirement.</remarks>
    public static IAwaitable GetSingleRequirementAwaiter(Requirement requirement) => requirement.type switch
    {
        Requirement.Type.Level when requirement.value > 0 => Until<Inventory>(requirement),
        Requirement.Type.StorageLevel or Requirement.Type.HaveItem => Until<Inventory>(requirement),
        Requirement.Type.Population or Requirement.Type.District or Requirement.Type.CityBuildingLevel => Until<PlayerCity>(requirement),
        Requirement.Type.Tutorial => Until<Tutorial>(requirement),
        Requirement.Type.QuestCanComplete or Requirement.Type.QuestCompleted => Until<Quests>(requirement),
        Requirement.Type.Tale => Until<Tales>(requirement),
        Requirement.Type.LevelOrTutorial => new ListOfAwaitableAny([Until<Inventory>(requirement), Until<Tutorial>(requirement)]),
        Requirement.Type.PromoState or Requirement.Type.LockedOnEventSchedule => Until<Promotions>(requirement),
        // If the target is true, the time must still be ahead. Once it has passed, the requirement can't be met any more.
        Requirement.Type.Date when (bool)requirement.target! => new Timestamp(requirement.value).Passed ? NeverAwaitable.Instance : AlwaysAwaitable.Instance,
        Requirement.Type.Date or Requirement.Type.Timestamp => new Timestamp(requirement.value).GetAwaiter(),
        Requirement.Type.SeasonPassPlayerTimeFromStart => Until<SeasonPass>(requirement),
        Requirement.Type.PromotionTimeFromStart => UntilPromotionRunsFor((PromoFromStartData)requirement.target!),
        _ => NeverAwaitable.Instance,
    };

    static IAwaitable Until<T>(Requirement requirement) where T : Module<T> => GetAwaiter<T>(_ => !requirement.Check());

    static IAwaitable UntilPromotionRunsFor(PromoFromStartData window)
    {
        // Before the promotion has started, its times are unknown. The wait then ends with the start, and the caller must check the requirement again.
        if (Promotions.InstanceReadonly.progress[window.targetPromo] is not { } progress)
            return GetAwaiter<Promotions>(promotions => promotions.progress.ContainsKey(window.targetPromo));
        var start = Timestamp.Max(progress.started, progress.StartTime);
        bool isOver = !window.untilDuration.IsZero && (start + window.untilDuration).Passed;
        return isOver ? NeverAwaitable.Instance : (start + window.durationFromTargetPromoStart).GetAwaiter();
    }
}
