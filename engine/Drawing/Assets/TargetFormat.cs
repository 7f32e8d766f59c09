/*
 * Selects a render target's GPU pixel format and whether it has depth.
 */
namespace Engine;

/// <summary>
/// Only ColorDepth gets a depth texture; its colours are Rgba8, like Color's.
/// </summary>
public enum TargetFormat { Color, ColorDepth, Gray, Float }
