using System.Net.Sockets;
using Client.Core.Threads;

namespace Client.Net.Transport;

/// <summary>An object with a socket. One worker thread waits for all sockets of the process at once and calls the objects whose turn it is.</summary>
/// <remarks>The handlers run on that thread; an error in one costs its own connection only.</remarks>
public abstract class SocketPoller
{
    /// <summary>Microseconds that a pass waits at most, so that new connections and new output don't wait long.</summary>
    private const int PassTime = 20_000;

    private static readonly Lock PassLock = new(); // a pass that outlives its stop must not meet the next one
    private static readonly Lock RegisterLock = new();
    private static readonly List<SocketPoller> Pending = [];
    private static readonly List<SocketPoller> Active = [];
    private static readonly List<SocketPoller> Polled = [];
    private static readonly List<Socket> ReadList = [], WriteList = [], ErrorList = [];

    /// <summary>None while polling is stopped.</summary>
    private static volatile PollTask? _task;

    protected SocketPoller(Socket socket)
    {
        Socket = socket;
        socket.Blocking = false;
    }

    protected Socket Socket { get; }

    /// <summary>Starts polling, unless it runs.</summary>
    public static void Init()
    {
        if (_task is not null)
            return;
        _task = new PollTask();
        NetWorkerThread.StartThread();
        NetWorkerThread.AddTask(_task);
    }

    /// <summary>Stops polling. Releases what has been closed before; the rest waits for the next start.</summary>
    /// <remarks>May wait for the pass that is under way.</remarks>
    public static void Stop()
    {
        if (_task is null)
            return;
        NetWorkerThread.StopAll(); // first: without its poll task the thread would wait for ever
        _task = null;
        ReleaseClosed();
    }

    /// <summary>Has an object served from the next pass on. Any thread.</summary>
    public static T Register<T>(T poller) where T : SocketPoller
    {
        lock (RegisterLock)
            Pending.Add(poller);
        if (_task is null && !PassLock.IsHeldByCurrentThread)
            ReleaseClosed(); // a connect that was given up while polling stopped
        return poller;
    }

    /// <summary>Serves every socket that is ready.</summary>
    /// <param name="timeout">Microseconds to wait until one is; negative: a thousand.</param>
    public static void PollOnce(int timeout)
    {
        if (timeout < 0)
            timeout = 1000;
        lock (PassLock)
        {
            CollectInterests();
            if (ReadList.Count + WriteList.Count + ErrorList.Count == 0)
            {
                Thread.Sleep(timeout / 1000);
                return;
            }
            Socket.Select(ReadList, WriteList, ErrorList, timeout);
            foreach (SocketPoller poller in Polled)
                Guard.Run(poller, static poller => poller.DispatchReady());
        }
    }

    protected abstract PollInterest GetInterest();

    protected virtual void OnReadable() { }

    protected virtual void OnWritable() { }

    protected virtual void OnError() { }

    /// <summary>Runs when the object is closed.</summary>
    /// <returns>Whether the socket may go; else the object is asked again.</returns>
    protected virtual bool Close() => true;

    private static void ReleaseClosed()
    {
        lock (PassLock)
            CollectInterests();
    }

    private static void CollectInterests()
    {
        lock (RegisterLock)
        {
            Active.AddRange(Pending);
            Pending.Clear();
        }
        Polled.Clear();
        ReadList.Clear();
        WriteList.Clear();
        ErrorList.Clear();
        for (int i = Active.Count - 1; i >= 0; i--)
        {
            if (!Active[i].CollectInterest())
                Active.RemoveAt(i);
        }
    }

    /// <returns>False when the object is finished.</returns>
    private bool CollectInterest()
    {
        try
        {
            PollInterest interest = GetInterest();
            if (interest.Closed)
            {
                if (!Close())
                    return true;
                Release();
                return false;
            }
            if (interest.WantRead)
                ReadList.Add(Socket);
            if (interest.WantWrite)
                WriteList.Add(Socket);
            if (interest.WantError)
                ErrorList.Add(Socket);
            Polled.Add(this);
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            Release();
            return false;
        }
    }

    private void DispatchReady()
    {
        if (ReadList.Contains(Socket))
            OnReadable();
        if (WriteList.Contains(Socket))
            OnWritable();
        if (ErrorList.Contains(Socket))
            OnError();
    }

    private void Release()
    {
        try
        {
            Socket.Shutdown(SocketShutdown.Both);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The other side was faster.
        }
        Socket.Dispose();
    }

    /// <summary>Runs one pass and queues itself again until polling is stopped.</summary>
    private sealed class PollTask : Runnable
    {
        public override void Run()
        {
            if (_task != this)
                return;
            Guard.Run(static () => PollOnce(PassTime));
            NetWorkerThread.AddTask(this);
        }
    }
}
