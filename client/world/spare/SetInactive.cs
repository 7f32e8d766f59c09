namespace Corvane.World;

/// <summary>Hides its object a while after it was shown.</summary>
public sealed class SetInactive : Component
{
    /// <summary>In seconds.</summary>
    public float delay { get; init; } = 1.5f;

    protected override void OnEnable() => StartRoutine(Hide());

    IEnumerator<Wait> Hide()
    {
        yield return Wait.Seconds(delay);
        Object.Active = false;
    }
}
