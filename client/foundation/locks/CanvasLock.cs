namespace Corvane;

/// <summary>A lock that makes everything in a canvas group ignore the pointer until all callers have released it.</summary>
public sealed class CanvasLock(CanvasGroup canvasGroup) : NestedLock(locked => canvasGroup.TakesPointers = !locked);
