using MongoDB.Bson;

namespace Corvane;

/// <summary>Creates unique ids. The rules never depend on their values.</summary>
static class UniqueId
{
    /// <summary>Creates an id for a state of a profile.</summary>
    public static string NewHash() => ObjectId.GenerateNewId().ToString();

#pragma warning disable RS0030 // The rules never use this value.
    public static string NewUuid() => Guid.NewGuid().ToString();
#pragma warning restore RS0030
}
