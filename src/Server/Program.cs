using Lanelight.Server;

if (args is ["--help" or "-h"] || args.Length % 2 != 0)
{
    Console.WriteLine($"""
        dotnet run --project src/Server [-- --port N --data FOLDER]
        Serves several games on this machine; they start with ./play --server ADDRESS
        It takes orders by the line:
        {LocalServer.Orders}
        """);
    return 0;
}

string Option(string name, string otherwise) => Array.IndexOf(args, name) is >= 0 and var i ? args[i + 1] : otherwise;

var folder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Lanelight", "server");
using var server = LocalServer.Start(new(Option("--data", folder), ServerOptions.BuiltContent) { Port = int.Parse(Option("--port", "5050")) });
Console.WriteLine(server.Address);

while (Console.ReadLine() is { } order)
{
    try
    {
        server.Order(order);
    }
    catch (FormatException e)
    {
        Console.WriteLine(e.Message);
    }
}
Thread.Sleep(Timeout.Infinite);
return 0;
