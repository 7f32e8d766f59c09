/*
 * Carries the details of a refused backend call: a derived class passes the status code, error
 * code, message and inner exception to the constructor, and the other properties can be set
 * afterwards.
 */
using System.Net;

namespace Corvane.Contracts;

/// <summary>Thrown when a service of the backend refuses a call.</summary>
public abstract class ServiceException(HttpStatusCode? statusCode, string? errorCode, string? message, Exception? inner)
    : Exception(message, inner)
{
    public HttpStatusCode? StatusCode { get; } = statusCode;
    public string? RequestBody { get; set; }
    public string? ResponseBody { get; set; }
    public Dictionary<string, string>? Errors { get; set; }
    public double Timestamp { get; set; }
    public string? Version { get; set; }
    public string? ErrorCode { get; set; } = errorCode;
}
