using System.Net;

namespace Corvane.Contracts;

/// <summary>Thrown when the billing service refuses a call.</summary>
public abstract class BillingException(HttpStatusCode? statusCode, string? errorCode, string? message, Exception? inner)
    : ServiceException(statusCode, errorCode, message, inner);
