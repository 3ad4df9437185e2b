namespace PellucorSDK;

/// <summary>How both of the SDK's servers tell of an error; the codes are in <see cref="OrvellIdConstants"/>.</summary>
public sealed record ErrorData(int code, string? msg);

/// <summary>How a request ended. An error without <c>internalClientError</c> means that no readable answer came.</summary>
public sealed record ServerResponse<T>(bool isError, ErrorData? internalClientError, T? data)
{
    public static ServerResponse<T> CreateErrorResponse() => new(isError: true, null, default);
    public static ServerResponse<T> CreateInternalErrorResponse(ErrorData error) => new(isError: true, error, default);
    public static ServerResponse<T> CreateSuccessfulResponse(T? data) => new(isError: false, null, data);

    public bool IsTokenExpiredError() => internalClientError?.code == OrvellIdConstants.ERROR_INVALID_OR_EXPIRED_TOKEN;
}
