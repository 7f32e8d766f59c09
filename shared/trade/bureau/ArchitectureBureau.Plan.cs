namespace Corvane.Modules;

// The plan on the bureau's desk. It shows one of the decorations from the bureau's chests, and each completed order adds a part to it.
public sealed partial class ArchitectureBureau
{
    /// <summary>The decoration on the plan. It depends on <see cref="endTime"/>, which changes as soon as the last order of a series is completed.</summary>
    public CitySurpriseDecorSlotData PlannedDecoration
    {
        get
        {
            var decorations = GameData.All<CitySurpriseDecorSlotData>().ToArray();
            return decorations[endTime.value % decorations.Length];
        }
    }

    /// <summary>The finished share of the plan, from 0 to 1.</summary>
    public float PlanProgress => completed / (float)Math.Max(targetCount, 1);
}
