/*
 * Carries the data of the four calls of IIdAccount, which create, read, update and delete
 * accounts. Each call takes one request object and returns the matching response. The classes only
 * hold values and check nothing, so a property that nobody sets stays null, or false for a plain
 * bool. Account belongs to none of these calls: it travels inside GetPassportResponse.
 */
namespace Corvane.Contracts;

public sealed class Account
{
    public string? AccountId { get; set; }
    public string? Login { get; set; }
    public string? Password { get; set; }
}

public sealed class CreateAccountRequest
{
    public string? Login { get; set; }
    public string? Password { get; set; }
    public string? ProfileId { get; set; }
    /// <summary>
    /// A flag and not an id, as in ProfileInfoHistoryRequest, but null is a third state here, for a
    /// caller that doesn't set it.
    /// </summary>
    public bool? InnerId { get; set; }
    public long? PassportId { get; set; }
    public NewPassportRequest? Passport { get; set; }
    public bool Decrypt { get; set; }
}

public sealed class CreateAccountResponse
{
    public string? AccountId { get; set; }
    public long? PassportId { get; set; }
    public string? Login { get; set; }
    public string? Password { get; set; }
    public PassportResponse? Passport { get; set; }
}

public sealed class GetAccountRequest
{
    public string? AccountId { get; set; }
    public string? Login { get; set; }
    public string? Password { get; set; }
    public bool WithPassport { get; set; }
    public bool Decrypt { get; set; }
}

public sealed class GetAccountResponse
{
    public string? AccountId { get; set; }
    public string? Login { get; set; }
    public string? Password { get; set; }
    /// <summary>
    /// Can't be null, unlike in the responses to creating and updating an account: if nothing sets
    /// it, it reads 0.
    /// </summary>
    public long PassportId { get; set; }
    public PassportResponse? Passport { get; set; }
}

public sealed class UpdateAccountRequest
{
    public string? AccountId { get; set; }
    public string? Login { get; set; }
    public string? Password { get; set; }
    public long? PassportId { get; set; }
    public NewPassportRequest? Passport { get; set; }
    public bool Decrypt { get; set; }
}

public sealed class UpdateAccountResponse
{
    public string? AccountId { get; set; }
    public long? PassportId { get; set; }
    public PassportResponse? Passport { get; set; }
}

public sealed class DeleteAccountRequest
{
    public string? AccountId { get; set; }
}

public sealed class DeleteAccountResponse
{
    public string? AccountId { get; set; }
}
