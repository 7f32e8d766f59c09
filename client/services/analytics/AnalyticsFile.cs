namespace Corvane.Services;

/// <summary>Keeps events from one run of the game to the next. Newer ones are only added to the file, so that saving takes no longer however many wait.</summary>
/// <remarks>The file is a row of BSON documents.</remarks>
sealed class AnalyticsFile(string path)
{
    /// <summary>So many of the first events stand in the file already.</summary>
    int _written;

    /// <summary>The file has more than what waits, or something that can't be read, such as half an event from a full disk.</summary>
    bool _isOutdated;

    /// <summary>What was left by the last run. After damage, for instance because the game was killed while it wrote, only what stands before it.</summary>
    public List<AnalyticsEvent> Read()
    {
        var events = new List<AnalyticsEvent>();
        try
        {
            if (File.Exists(path))
                Read(File.ReadAllBytes(path), events);
        }
        catch (Exception failure)
        {
            Log.Warning($"Events for statistics can't be read: {failure.Message}");
            _isOutdated = true;
        }
        _written = events.Count;
        return events;
    }

    /// <param name="pending">All that waits. Since the last time events were added at its end and taken from its beginning.</param>
    public void Write(List<AnalyticsEvent> pending)
    {
        bool isNew = _isOutdated;
        _isOutdated = true;
        if (isNew)
            SafeFile.Write(path, stream => Write(stream, pending));
        else if (pending.Count > _written)
            Append(pending.Skip(_written));
        (_written, _isOutdated) = (pending.Count, false);
    }

    /// <summary>The first events have arrived.</summary>
    /// <param name="count">So many.</param>
    /// <param name="isLast">None is left.</param>
    public void Forget(int count, bool isLast)
    {
        if (_written == 0 && !_isOutdated)
            return;
        (_written, _isOutdated) = (Math.Max(0, _written - count), !isLast);
        if (isLast)
            SafeFile.Delete(path);
    }

    static void Read(byte[] file, List<AnalyticsEvent> events)
    {
        // A document begins with its own length.
        for (int start = 0; start < file.Length; start += BitConverter.ToInt32(file, start))
            events.Add(Serialization.Deserialize<AnalyticsEvent>(file.AsSpan(start, BitConverter.ToInt32(file, start)).ToArray().ToByteBuffer())!);
    }

    static void Write(Stream file, IEnumerable<AnalyticsEvent> events)
    {
        foreach (var analyticsEvent in events)
            Serialization.SerializeToStream(file, analyticsEvent);
    }

    void Append(IEnumerable<AnalyticsEvent> events)
    {
        using var file = new FileStream(path, FileMode.Append);
        Write(file, events);
    }
}
