using MongoDB.Bson;

namespace Corvane;

/// <summary>Names that must differ from all others. They never decide anything in the rules.</summary>
static class UniqueId
{
    /// <summary>Names a state of a profile.</summary>
    public static string NewHash() => ObjectId.GenerateNewId().ToString();

#pragma warning disable RS0030 // Not a random number of the rules.
    public static string NewUuid() => Guid.NewGuid().ToString();
#pragma warning restore RS0030
}
