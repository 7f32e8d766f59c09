namespace Engine;

/// <summary>What a cell shows. The shape turns, mirrors or stretches the sprite about the middle of the cell.</summary>
public readonly record struct Tile(Sprite Sprite, Color Color, Matrix3x2? Shape = null);
