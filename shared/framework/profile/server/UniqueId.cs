using MongoDB.Bson;

namespace Corvane;

/// <summary>Creates unique ids. They are different each time, so the results of requests must not depend on them.</summary>
static class UniqueId
{
    /// <summary>Creates an id for a state of a profile.</summary>
    public static string NewHash() => ObjectId.GenerateNewId().ToString();

#pragma warning disable RS0030 // The results of requests never depend on this value.
    public static string NewUuid() => Guid.NewGuid().ToString();
#pragma warning restore RS0030
}
