namespace LanternTiles;

/// <summary>Logs why the provider refuses a request, in his own words: of some requests the login library tells only that they have failed.</summary>
internal sealed class RefusalReader() : DelegatingHandler(new HttpClientHandler())
{
    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        var reply = await base.SendAsync(request, cancel);
        if (!reply.IsSuccessStatusCode && Util.readObject(await reply.Content.ReadAsStringAsync(cancel))?["error_description"] is { } reason)
            ServiceSettings.Fail(FaceBookManager.SETTING, reason.ToString());
        return reply;
    }
}
