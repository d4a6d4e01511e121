using Microsoft.Extensions.Logging;
using OpenTelemetry.Exporter;
using OpenTelemetry.Logs;
using OpenTelemetry.Resources;
using Severity = Microsoft.Extensions.Logging.LogLevel;

namespace LanternTiles;

/// <summary>
/// Sends events to any collector that speaks OTLP over HTTP: each is a log record with its name, and the service as its
/// scope. What is known of the player comes as events called "player".
/// </summary>
public class EventCollector : IEventSink
{
    /// <summary>The setting for what the collector wants to see in each request, such as "api-key=…".</summary>
    public const string HEADERS_SETTING = "EventHeaders";

    private readonly ILoggerFactory sender;
    private readonly Dictionary<EventService, ILogger> services;

    /// <param name="address">Of the collector, without the path for logs.</param>
    public EventCollector(Uri address)
    {
        var game = ResourceBuilder.CreateEmpty().AddService("Lantern Tiles", serviceVersion: VersionManager.resVersion, autoGenerateServiceInstanceId: false);
        sender = LoggerFactory.Create(logging => logging.AddOpenTelemetry(options => options.SetResourceBuilder(game).AddOtlpExporter(collector =>
        {
            collector.Protocol = OtlpExportProtocol.HttpProtobuf;
            collector.Endpoint = new Uri($"{address.AbsoluteUri.TrimEnd('/')}/v1/logs");
            collector.Headers = ServiceSettings.Get(HEADERS_SETTING);
            collector.HttpClientFactory = () => new HttpClient(new Watch()) { Timeout = TimeSpan.FromMilliseconds(collector.TimeoutMilliseconds) };
        })));
        services = Enum.GetValues<EventService>().ToDictionary(service => service, service => sender.CreateLogger(service.ToString()));
    }

    public void Log(EventService service, string name, Parameter[] parameters)
    {
        var told = parameters.Select(parameter => KeyValuePair.Create(parameter.Name, (object?)parameter.Value)).ToList();
        services[service].Log(Severity.Information, new EventId(0, name), told, null, (_, _) => "");
    }

    public void SetUser(EventService service, Parameter[] properties) => Log(service, "player", properties);

    /// <summary>A collector that doesn't answer would hold the program up for seconds.</summary>
    public void Close() => Task.Run(sender.Dispose).Wait(EventServices.LastWait);

    /// <summary>Logs that nothing arrives at the collector, which the exporter keeps to itself.</summary>
    private sealed class Watch() : DelegatingHandler(new SocketsHttpHandler())
    {
        protected override HttpResponseMessage Send(HttpRequestMessage request, CancellationToken cancel) =>
            SendAsync(request, cancel).GetAwaiter().GetResult();

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            try
            {
                var reply = await base.SendAsync(request, cancel);
                if (!reply.IsSuccessStatusCode)
                    ServiceSettings.Fail(EventServices.SETTING, $"status {(int)reply.StatusCode}");
                return reply;
            }
            catch (Exception error)
            {
                ServiceSettings.Fail(EventServices.SETTING, error);
                throw;
            }
        }
    }
}
