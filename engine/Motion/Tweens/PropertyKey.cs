namespace Engine;

/// <summary>A property of one object, by reference.</summary>
readonly record struct PropertyKey(object Target, object Property);
