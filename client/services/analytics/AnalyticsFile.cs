namespace Corvane.Services;

/// <summary>Saves events that couldn't be sent, for the next run of the game. New events are only appended, so saving is fast even if many wait.</summary>
/// <remarks>The file is a sequence of BSON documents.</remarks>
sealed class AnalyticsFile(string path)
{
    /// <summary>The number of unsent events that are already in the file, counted from the oldest one.</summary>
    int _written;

    State _state;

    enum State
    {
        // New events can be appended to the file.
        Valid,
        // The file must be replaced, because it contains events that were already sent, or because its end is damaged.
        Outdated,
        // The events of the last run are still only in the file, because it was locked when the game started.
        Unread
    }

    /// <summary>Returns the events that are left from the last run. If the file is damaged, returns those before the damaged part.</summary>
    /// <remarks>If the file stays locked, returns none, because the game should start nevertheless. The next save then reads the file.</remarks>
    public List<AnalyticsEvent> Read()
    {
        try
        {
            return ReadFile(maxWait: null);
        }
        catch (FileInUseException failure)
        {
            Log.Warning($"Analytics events can't be read yet: {failure.Message}");
            _state = State.Unread;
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
        if (_state == State.Unread)
        {
            pending.AddRange(ReadFile(maxWait));
            // The events are now in another order.
            _state = State.Outdated;
        }
        bool canAppend = _state == State.Valid;
        // If writing fails, the end of the file may be damaged.
        _state = State.Outdated;
        if (!canAppend)
            SafeFile.Write(path, stream => Serialize(pending, stream), maxWait: maxWait);
        else if (pending.Count > _written)
            Append(pending.Skip(_written), maxWait);
        _written = pending.Count;
        _state = State.Valid;
    }

    /// <summary>Called when the first events have been sent. Deletes the file if none are left.</summary>
    /// <param name="isLast">Whether no events are left.</param>
    public void Forget(int count, bool isLast)
    {
        if (_written == 0 && _state != State.Outdated)
            return;
        _written = Math.Max(0, _written - count);
        _state = State.Outdated;
        if (!isLast)
            return;
        try
        {
            SafeFile.WhenFree(() => File.Delete(path), TimeSpan.Zero);
            _state = State.Valid;
        }
        catch (FileInUseException)
        {
            // Don't wait, because the game is being played. The next save replaces the file instead.
        }
    }

    /// <summary>Reads the events up to the end of the file or its first damaged part. If the file stays locked, throws an exception.</summary>
    List<AnalyticsEvent> ReadFile(TimeSpan? maxWait)
    {
        var events = new List<AnalyticsEvent>();
        try
        {
            if (File.Exists(path))
                Parse(SafeFile.WhenFree(() => File.ReadAllBytes(path), maxWait), events);
        }
        catch (Exception failure) when (failure is not FileInUseException)
        {
            Log.Warning($"Analytics events can't be read: {failure.Message}");
            _state = State.Outdated;
        }
        _written = events.Count;
        return events;
    }

    static void Parse(byte[] file, List<AnalyticsEvent> events)
    {
        // Each document starts with its own length.
        for (int start = 0; start < file.Length; start += BitConverter.ToInt32(file, start))
            events.Add(Serialization.Deserialize<AnalyticsEvent>(file.AsSpan(start, BitConverter.ToInt32(file, start)).ToArray().ToByteBuffer())!);
    }

    static void Serialize(IEnumerable<AnalyticsEvent> events, Stream file)
    {
        foreach (var analyticsEvent in events)
            Serialization.SerializeToStream(file, analyticsEvent);
    }

    void Append(IEnumerable<AnalyticsEvent> events, TimeSpan? maxWait)
    {
        using var file = SafeFile.WhenFree(() => new FileStream(path, FileMode.Append), maxWait);
        Serialize(events, file);
    }
}
