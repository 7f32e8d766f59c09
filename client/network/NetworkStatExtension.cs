namespace Corvane.Network;

public static class NetworkStatExtension
{
    /// <summary>The approximate number of bytes that a message, and each module in it, needs in addition to its data.</summary>
    const int Overhead = 40, ModuleOverhead = 8;

    /// <summary>Estimates the size of a message in bytes. Serializing it only to measure it would take too long.</summary>
    public static int GetMessageSize(this SharedMessage? message)
    {
        if (message == null)
            return 0;
        int size = Overhead + (message.Data?.Length ?? 0);
        if (message.ProfileData is not { } profile)
            return size;
        size += Overhead;
        foreach (var (name, document) in profile.Data!)
            size += name.Length + document.Length + ModuleOverhead;
        return size;
    }
}
