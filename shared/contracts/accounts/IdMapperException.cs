using System.Net;

namespace Corvane.Contracts;

/// <summary>Thrown when a backend's <see cref="IIdMapperService"/> refuses a call. The error code is one of the constants in <see cref="ErrorCode"/>.</summary>
public abstract class IdMapperException(HttpStatusCode? statusCode, string? errorCode, string? message, Exception? inner)
    : ServiceException(statusCode, errorCode, message, inner);

public static class ErrorCode
{
    public const string AuthorizationInvalidData = "40101";
    public const string AuthorizationAccessDenied = "40102";
    public const string UnknownServiceError = "50001";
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
