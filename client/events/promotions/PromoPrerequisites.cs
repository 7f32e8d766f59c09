namespace Corvane.Events;

/// <summary>The requirements that the player must meet before a promotion can start its next run.</summary>
readonly record struct PromoPrerequisites(PromoData Data)
{
    public bool AreMet => FirstUnmet() is null;

    /// <summary>Returns what must happen next: the first unmet requirement must be met. There may be further ones after it.</summary>
    public IAwaitable WaitForNext()
    {
        if (FirstUnmet() is not { } missing)
            return AlwaysAwaitable.Instance;
        // Wait for the player's first payment. GetSingleRequirementAwaiter doesn't support this type, and would never complete.
        return missing.type == Requirement.Type.Paying
            ? Await.GetAwaiter<Payments>(_ => missing.IsMet)
            : Await.GetSingleRequirementAwaiter(missing);
    }

    Requirement? FirstUnmet()
    {
        var requirement = Data.GetRequirement(Data.NearestSchedule.id);
        while (requirement is { IsMet: true })
            requirement = requirement.next;
        return requirement;
    }
}
