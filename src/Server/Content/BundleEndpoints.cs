using Lanelight.Server.Calls;

namespace Lanelight.Server.Content;

/// <summary>
/// The content server: the catalogue and the bundles that it lists, below the present data version. An order to fail names
/// "assetbundle/AssetBundleInfo", "assetbundle/" and a bundle, or "assetbundle/*"; a bare * is left to the calls.
/// </summary>
sealed class BundleEndpoints(World world, Faults faults, ServerOptions options) : EndpointGroup
{
    const string CatalogueName = "AssetBundleInfo";

    public override void AddRoutes(IEndpointRouteBuilder routes) => routes.MapGet("assetbundle/{version}/{platform}/{**name}", Send);

    async Task Send(HttpContext http)
    {
        var catalogue = world.Catalogue();
        var name = http.GetRouteValue("name") as string ?? "";
        var isListed = name == CatalogueName || catalogue.Info.bundles!.ContainsKey(name);
        if (!isListed || http.GetRouteValue("version") as string != world.Status.dataVersion)
        {
            http.Response.StatusCode = 404;
            return;
        }

        var fault = faults.Take("GET", $"assetbundle/{name}", anyPath: "assetbundle/*");
        var file = Path.Combine(options.ContentFolder, name + ".bundle");
        if (name == CatalogueName || fault != Fault.None)
        {
            await fault.Send(http, name == CatalogueName ? catalogue.Bytes : await File.ReadAllBytesAsync(file));
            return;
        }
        (http.Response.ContentType, http.Response.ContentLength) = ("application/octet-stream", new FileInfo(file).Length);
        await http.Response.SendFileAsync(file);
    }
}
