namespace Corvane.World;

/// <summary>Deactivates its object some time after the object became active.</summary>
public sealed class SetInactive : Component
{
    /// <summary>The time until the object is deactivated, in seconds.</summary>
    public float delay { get; init; } = 1.5f;

    protected override void OnEnable() => StartRoutine(Hide());

    IEnumerator<Wait> Hide()
    {
        yield return Wait.Seconds(delay);
        Object.Active = false;
    }
}
