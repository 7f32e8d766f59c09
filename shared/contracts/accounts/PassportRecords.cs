/*
 * Carries the data of the four calls of IIdPassport, with one request and one response class for
 * each. NewPassportRequest and PassportResponse are embedded in the requests and responses for
 * accounts, so a change to them also affects the calls of IIdAccount. The classes check nothing
 * themselves, and a PassportId that nobody sets is 0, not null.
 */
namespace Corvane.Contracts;

public sealed class NewPassportRequest
{
    public string? Name { get; set; }
    public string? Number { get; set; }
    /// <summary>
    /// There is no Decrypt beside this flag, because the enclosing account request has its own.
    /// </summary>
    public bool Validate { get; set; }
}

public sealed class PassportResponse
{
    public long PassportId { get; set; }
    public string? Name { get; set; }
    public string? Number { get; set; }
}

public sealed class CreatePassportRequest
{
    public string? Name { get; set; }
    public string? Number { get; set; }
    public bool Validate { get; set; }
    public bool Decrypt { get; set; }
}

public sealed class CreatePassportResponse
{
    public long PassportId { get; set; }
    public string? Name { get; set; }
    public string? Number { get; set; }
}

public sealed class GetPassportRequest
{
    public long PassportId { get; set; }
    public bool WithAccount { get; set; }
    public bool Decrypt { get; set; }
}

public sealed class GetPassportResponse
{
    public long PassportId { get; set; }
    public string? Name { get; set; }
    public string? Number { get; set; }
    /// <summary>
    /// Null unless the service fills it. Callers ask for it with WithAccount in GetPassportRequest.
    /// </summary>
    public Account? Account { get; set; }
}

public sealed class UpdatePassportRequest
{
    public long PassportId { get; set; }
    public string? Name { get; set; }
    public string? Number { get; set; }
    public bool Validate { get; set; }
    public bool Decrypt { get; set; }
}

public sealed class UpdatePassportResponse
{
    public long PassportId { get; set; }
    public string? Number { get; set; }
    public string? Name { get; set; }
}

public sealed class DeletePassportRequest
{
    public long PassportId { get; set; }
}

public sealed class DeletePassportResponse
{
    public long PassportId { get; set; }
}
