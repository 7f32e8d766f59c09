namespace Corvane.Services;

/// <summary>Saves events that couldn't be sent, for the next run of the game. New events are only appended, so saving is fast even if many wait.</summary>
/// <remarks>The file is a sequence of BSON documents.</remarks>
sealed class AnalyticsFile(string path)
{
    /// <summary>The number of unsent events that are already in the file, counted from the oldest one.</summary>
    int _written;

    /// <summary>Whether the file must be replaced, because it contains events that were already sent, or because its end is damaged.</summary>
    bool _isOutdated;

    /// <summary>Whether the events of the last run are still only in the file, because it was locked when the game started.</summary>
    bool _isUnread;

    /// <summary>Returns the events that are left from the last run. If the file is damaged, returns those before the damaged part.</summary>
    /// <remarks>If the file stays locked, returns none, because the game should start nevertheless. The next save then reads the file.</remarks>
    public List<AnalyticsEvent> Read()
    {
        try
        {
            return Read(maxWait: null);
        }
        catch (FileInUseException failure)
        {
            Log.Warning($"Analytics events can't be read yet: {failure.Message}");
            _isUnread = true;
            return [];
        }
    }

    /// <summary>Saves all events that are waiting.</summary>
    /// <param name="pending">
    /// The events. Since the last call, the list may only have grown at its end and shrunk at its beginning. If the file couldn't be read at the
    /// start, its events are added to the list.
    /// </param>
    /// <param name="maxWait">The maximum time to wait if another program has locked the file, or null for the usual one.</param>
    public void Write(List<AnalyticsEvent> pending, TimeSpan? maxWait)
    {
        if (_isUnread)
        {
            pending.AddRange(Read(maxWait));
            // The file must be replaced, because the events are now in another order.
            (_isUnread, _isOutdated) = (false, true);
        }
        bool isNew = _isOutdated;
        _isOutdated = true;
        if (isNew)
            SafeFile.Write(path, stream => Write(stream, pending), maxWait: maxWait);
        else if (pending.Count > _written)
            Append(pending.Skip(_written), maxWait);
        (_written, _isOutdated) = (pending.Count, false);
    }

    /// <summary>Called when the first events have been sent. Deletes the file if none are left.</summary>
    /// <param name="isLast">Whether no events are left.</param>
    public void Forget(int count, bool isLast)
    {
        if (_written == 0 && !_isOutdated)
            return;
        (_written, _isOutdated) = (Math.Max(0, _written - count), true);
        if (!isLast)
            return;
        try
        {
            SafeFile.WhenFree(() => File.Delete(path), TimeSpan.Zero);
            _isOutdated = false;
        }
        catch (FileInUseException)
        {
            // Don't wait, because the game is being played. The next save replaces the file instead.
        }
    }

    List<AnalyticsEvent> Read(TimeSpan? maxWait)
    {
        var events = new List<AnalyticsEvent>();
        try
        {
            if (File.Exists(path))
                Read(SafeFile.WhenFree(() => File.ReadAllBytes(path), maxWait), events);
        }
        catch (Exception failure) when (failure is not FileInUseException)
        {
            Log.Warning($"Analytics events can't be read: {failure.Message}");
            _isOutdated = true;
        }
        _written = events.Count;
        return events;
    }

    static void Read(byte[] file, List<AnalyticsEvent> events)
    {
        // Each document starts with its own length.
        for (int start = 0; start < file.Length; start += BitConverter.ToInt32(file, start))
            events.Add(Serialization.Deserialize<AnalyticsEvent>(file.AsSpan(start, BitConverter.ToInt32(file, start)).ToArray().ToByteBuffer())!);
    }

    static void Write(Stream file, IEnumerable<AnalyticsEvent> events)
    {
        foreach (var analyticsEvent in events)
            Serialization.SerializeToStream(file, analyticsEvent);
    }

    void Append(IEnumerable<AnalyticsEvent> events, TimeSpan? maxWait)
    {
        using var file = SafeFile.WhenFree(() => new FileStream(path, FileMode.Append), maxWait);
        Write(file, events);
    }
}
