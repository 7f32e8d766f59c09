namespace Corvane;

/// <summary>While it is locked, nothing in the group takes the pointer.</summary>
public sealed class CanvasLock(CanvasGroup canvasGroup) : NestedLock
{
    protected override void SetLocked(bool locked) => canvasGroup.TakesPointers = !locked;
}
