using Lanelight.Server.Calls;

namespace Lanelight.Server;

/// <summary>The pages that the game shows: news, answers to questions, what is closed at the moment.</summary>
sealed class Pages : EndpointGroup
{
    static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "pages");

    /// <summary>By address, as far as there is such a page. Each version of the game may have a page for its maintenance.</summary>
    static readonly Dictionary<string, string> Files = Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories)
        .ToDictionary(file => Path.GetRelativePath(Folder, file).Replace('\\', '/'));

    public override void AddRoutes(IEndpointRouteBuilder routes) => routes.MapGet("webview/{**page}", Send);

    static Task Send(HttpContext http)
    {
        var page = http.GetRouteValue("page") as string ?? "";
        var file = Files.GetValueOrDefault(page)
            ?? Files.GetValueOrDefault($"{page.TrimEnd('/')}/index.html")
            ?? (page.StartsWith("maintenance/", StringComparison.Ordinal) ? Files["maintenance/index.html"] : null);
        if (file == null)
        {
            http.Response.StatusCode = 404;
            return Task.CompletedTask;
        }
        http.Response.ContentType = file.EndsWith(".html", StringComparison.Ordinal) ? "text/html; charset=utf-8" : "application/octet-stream";
        return http.Response.SendFileAsync(file);
    }
}
