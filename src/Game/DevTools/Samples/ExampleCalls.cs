/*
 * Defines calls to the example part of the API. Each class gives its HTTP method, its request and
 * response types and its path, and leaves the sending to APICaller, whose Execute the sample page
 * calls.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.DevTools;

public sealed class GetExampleDataListAPI(ExampleDataListRequest request)
    : APICaller<ExampleDataListRequest, ExampleDataListMapResponse>(Method.GET, request)
{
    /// <summary>
    /// Offset and limit travel in the address: 0 and 10 give "example.map?offset=0&amp;limit=10".
    /// </summary>
    protected override string Path => $"example.map?offset={Request.offset}&limit={Request.limit}";
}

public sealed class PostExampleDataAPI(ExampleDataPostRequest request)
    : APICaller<ExampleDataPostRequest, EmptyResponse>(Method.POST, request)
{
    protected override string Path => "example";
}

/// <summary>
/// The path takes targetId while the request carries an id of its own; nothing here compares them,
/// so the caller has to pass the same number twice.
/// </summary>
public sealed class PutExampleDataAPI(ulong targetId, ExampleDataPutRequest request)
    : APICaller<ExampleDataPutRequest, EmptyResponse>(Method.PUT, request)
{
    protected override string Path => $"example/{targetId}";
}

/// <summary>
/// The id in the path says all, so the request is an empty one.
/// </summary>
public sealed class DeleteExampleDataAPI(ulong targetId) : APICaller<EmptyRequest, EmptyResponse>(Method.DELETE, new())
{
    protected override string Path => $"example/{targetId}";
}

/// <summary>No button sends it: its answer isn't a message and so can't be decoded.</summary>
public sealed class ItemDataAPI(ItemDataRequest request) : APICaller<ItemDataRequest, ExampleJson>(Method.GET, request)
{
    protected override string Path => "example/msgpack";
}
