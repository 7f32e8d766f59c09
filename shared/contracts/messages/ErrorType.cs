/*
 * Numbers the errors that replies and exceptions carry: SharedError picks a code from the type of
 * an exception, and SharedLogicException takes over the code of an error from a reply.
 */
namespace Corvane;

/// <summary>The error codes of the protocol. Clients and servers exchange these numbers, so they must not change.</summary>
public enum ErrorType
{
    NoError = 0,
    Disconnected = 1,
    DemandReconnect = 2,
    PayloadTooLarge = 3,
    UpdateRequired = 4,
    UserBanned = 5,
    ExternalServiceException = 6,
    Maintenance = 7,
    AccountInvalid = 8,
    SLNotReady = 9,

    DataUpdate = 1000,
    ConcurrentConnection = 1001,
    NotAuthenticated = 1002,
    MethodNotExists = 1003,
    AuthDesync = 1004,

    NotEnoughResources = 2000,
    NotReady = 2001,
    Assert = 2002,
    ItemIdError = 2003,
    PrerequisitesError = 2004,
    PermissionsError = 2005,
    InvalidObject = 2006,

    UnknownException = 3000,
    NullReferenceException = 3001,
    /// <summary>
    /// SharedError chooses this for an ArgumentOutOfRangeException; an IndexOutOfRangeException
    /// becomes UnknownException.
    /// </summary>
    OutOfBoundsException = 3002,
    KeyNotFoundException = 3003,

    UnknownLocalError = 4000,
    NoConnection = 4001,

    ErrorWithCustomJsonMessage = 9000,
}
