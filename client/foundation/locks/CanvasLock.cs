namespace Corvane;

/// <summary>Makes everything in a canvas group ignore the pointer while it is locked.</summary>
public sealed class CanvasLock(CanvasGroup canvasGroup) : NestedLock(locked => canvasGroup.TakesPointers = !locked);
