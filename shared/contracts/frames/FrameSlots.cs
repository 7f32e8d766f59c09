namespace Corvane;

/// <summary>The slots of the fields in each table of a frame. <c>Count</c> is the number of slots in the table.</summary>
/// <remarks>Servers and older versions of the game use them, too, so they must never change.</remarks>
static class FrameSlots
{
    /// <summary>The slots of the root table, which contains all others.</summary>
    public static class TransportSlots
    {
        public const int Message = 0, Profiling = 1, Count = 2;
    }

    public static class MessageSlots
    {
        public const int Id = 0, Route = 1, Data = 2, GameSessionTime = 3, PreHash = 4, PostHash = 5, Profile = 6, Error = 7, Count = 8;
    }

    public static class RouteSlots
    {
        public const int Version = 0, Service = 1, Module = 2, Method = 3, Count = 4;
    }

    public static class ErrorSlots
    {
        public const int Type = 0, Message = 1, StackTrace = 2, Count = 3;
    }

    /// <summary>The slots of a profile. In saved profiles, this is the root table.</summary>
    public static class ProfileSlots
    {
        public const int Id = 0, Hash = 1, Version = 2, IsCheater = 3, Modules = 4, Count = 5;
    }

    public static class ModuleSlots
    {
        public const int Name = 0, Data = 1, Count = 2;
    }

    public static class ProfilingSlots
    {
        public const int Version = 0, Seed = 1, Route = 2, ExecutionTime = 3, Count = 4;
    }
}
