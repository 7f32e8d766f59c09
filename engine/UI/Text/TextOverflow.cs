/*
 * Selects how TextPainter treats text larger than its label.
 */
namespace Engine;

/// <summary>
/// Cut and Ellipsis keep one line even in too low a label.
/// </summary>
public enum TextOverflow { Spill, Cut, Ellipsis }
