namespace Corvane.Contracts;

public enum EventType
{
    Link = 0,
    Unlink = 1,
}

public enum OrderBy
{
    Asc = 0,
    Desc = 1,
}

/// <summary>When tokens were linked to a profile, and when they were unlinked.</summary>
public sealed class ProfileInfoHistoryRequest
{
    public string? ProfileId { get; set; }
    public bool InnerId { get; set; }
    public List<EventType> Events { get; set; } = [EventType.Link, EventType.Unlink];
    public OrderBy Order { get; set; }
    public long Offset { get; set; }
    public long Limit { get; set; } = 50;
}

public sealed class GetHistoryByTokenIdWebRequest
{
    public long TokenId { get; set; }
    public List<EventType> Events { get; set; } = [EventType.Link, EventType.Unlink];
    public OrderBy Order { get; set; }
    public long Offset { get; set; }
    public long Limit { get; set; } = 50;
}

public sealed class GetHistoryByTokenWebRequest
{
    public string? Token { get; set; }
    public AuthPlatform Type { get; set; }
    public List<EventType> Events { get; set; } = [EventType.Link, EventType.Unlink];
    public OrderBy Order { get; set; }
    public long Offset { get; set; }
    public long Limit { get; set; } = 50;
}

public sealed class ProfileInfoHistoryResponse
{
    public string? ProfileId { get; set; }
    public long InnerId { get; set; }
    public EventType Event { get; set; }
    public long TokenId { get; set; }
    public long Timestamp { get; set; }
}
