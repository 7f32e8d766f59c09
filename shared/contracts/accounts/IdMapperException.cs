using System.Net;

namespace Corvane.Contracts;

/// <summary>The base class of the exceptions that report a refused call to the accounts service.</summary>
/// <remarks>The game's own service doesn't throw any. Code that connects the game to another service must derive a class for them.</remarks>
/// <param name="statusCode">The HTTP status of the response, or null if there was none.</param>
/// <param name="errorCode">The service's own code, which is more precise: one of the constants in <see cref="ErrorCode"/>.</param>
public abstract class IdMapperException(HttpStatusCode? statusCode, string? errorCode, string? message, Exception? inner)
    : ServiceException(statusCode, errorCode, message, inner);

/// <summary>The codes with which <see cref="IIdMapperService"/> says why it refuses a call.</summary>
/// <remarks>The game doesn't distinguish them. Only the service defines when exactly it sends each code.</remarks>
public static class ErrorCode
{
    // The caller isn't allowed to use the service.
    public const string AuthorizationInvalidData = "40101";
    public const string AuthorizationAccessDenied = "40102";

    public const string UnknownServiceError = "50001";

    // The service can't do what the request asks for. A "China passport" is an identity document: see IIdPassport.
    public const string ParametersValidationError = "50201";
    public const string ChinaPassportErrorValidate = "50202";
    public const string InvalidUserIdOrPassword = "50203";
    public const string UnknownEntityId = "50204";
    public const string ChinaPassportAlreadyExist = "50205";
    public const string AccountAlreadyExist = "50206";
    public const string ChinaPassportAlreadyLinked = "50207";
    public const string ProfileAlreadyExist = "50208";
    public const string TokenStrategyLimitReached = "50209";
}
