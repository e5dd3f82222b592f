namespace Lanelight.Server.Calls;

/// <summary>
/// What one feature adds to the server. Every class derived from it is found and made once for each server; its constructor
/// may ask for the <see cref="World"/>, the <see cref="Api"/>, the <see cref="Faults"/> and the <see cref="ServerOptions"/>.
/// </summary>
abstract class EndpointGroup
{
    /// <summary>Calls of the game, below "api/".</summary>
    public virtual IEnumerable<Endpoint> Endpoints => [];

    /// <summary>What whoever runs the server can tell it: on its console, from a script, in a test.</summary>
    public virtual IEnumerable<Order> Orders => [];

    /// <summary>Registers what the group's routes need of ASP.NET Core.</summary>
    public virtual void AddServices(IServiceCollection services)
    {
    }

    /// <summary>Maps addresses that aren't calls: pages, files, hubs.</summary>
    public virtual void AddRoutes(IEndpointRouteBuilder routes)
    {
    }

    public static List<EndpointGroup> FindAll(IServiceProvider services) =>
    [
        .. typeof(EndpointGroup).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(EndpointGroup)) && !type.IsAbstract)
            .Select(type => (EndpointGroup)ActivatorUtilities.CreateInstance(services, type)),
    ];
}
