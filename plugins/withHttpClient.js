const withStartCode = require('./withStartCode')

/**
 * Corrects how Android sends requests, except for photos: these are uploaded by another client.
 * - It sends no POST twice. Normally, if a connection breaks before the answer, Android sends the request again. But the
 *   server may have received the first one, and would then create two records. Now a POST fails, as on iPhones, and the
 *   app finds out what the server has. The library never repeats a request after a `ProtocolException`.
 *   Within the first 0.1 seconds, it may repeat a POST: then the server had closed the connection before.
 * - It notices dead connections. In a dead spot, a connection can die without a sign, and Android would use it for all
 *   further requests for up to a quarter of an hour. Now, after 50 seconds of silence, a request fails, and the next one
 *   uses a new connection. This must come before the app's own limit of 60 seconds, which would not tell Android.
 *   A `pingInterval` would end long downloads in slow networks: the server's answer to the ping waits behind the data.
 * - It prefers IPv4. Some networks announce IPv6, but don't transport it. Browsers and iPhones then soon take IPv4, but
 *   Android would wait for each IPv6 address of the server first, for minutes.
 * - It keeps no answers, which may be out of date: without a context, `createClientBuilder` adds no cache.
 */
module.exports = config =>
  withStartCode(
    config,
    `com.facebook.react.modules.network.OkHttpClientProvider.setOkHttpClientFactory {
      com.facebook.react.modules.network.OkHttpClientProvider.createClientBuilder()
        .dns(object : okhttp3.Dns {
          override fun lookup(hostname: String) =
            okhttp3.Dns.SYSTEM.lookup(hostname).sortedBy { it is java.net.Inet6Address }
        })
        .readTimeout(50, java.util.concurrent.TimeUnit.SECONDS)
        .addNetworkInterceptor { chain ->
          val start = System.nanoTime()
          try {
            chain.proceed(chain.request())
          } catch (error: java.io.IOException) {
            val mayHaveArrived = System.nanoTime() - start > 100_000_000
            if (chain.request().method != "POST" || !mayHaveArrived) throw error
            throw java.net.ProtocolException(error.message)
          }
        }
        .build()
    }`,
  )
