/*
 * Pairs a touch's id with its position, compared by value.
 */
namespace Engine;

public readonly record struct Touch(int Id, Vector2 Position);
