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

/// <summary>The base class of requests for one page of a history, which lists when sign-in tokens were linked and unlinked.</summary>
public abstract class HistoryPageRequest
{
    public List<EventType> Events { get; set; } = [EventType.Link, EventType.Unlink];
    public OrderBy Order { get; set; }
    public long Offset { get; set; }
    public long Limit { get; set; } = 50;
}

/// <summary>Requests the history of a profile: when sign-in tokens were linked to it and unlinked from it.</summary>
public sealed class ProfileInfoHistoryRequest : HistoryPageRequest
{
    public string? ProfileId { get; set; }
    public bool InnerId { get; set; }
}

public sealed class GetHistoryByTokenIdWebRequest : HistoryPageRequest
{
    public long TokenId { get; set; }
}

public sealed class GetHistoryByTokenWebRequest : HistoryPageRequest
{
    public string? Token { get; set; }
    public AuthPlatform Type { get; set; }
}

public sealed class ProfileInfoHistoryResponse
{
    public string? ProfileId { get; set; }
    public long InnerId { get; set; }
    public EventType Event { get; set; }
    public long TokenId { get; set; }
    public long Timestamp { get; set; }
}
