namespace Engine;

/// <summary>Identifies a property of one object.</summary>
readonly record struct PropertyKey(object Target, object Property);
