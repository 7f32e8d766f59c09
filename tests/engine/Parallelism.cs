// Only one app can run in a process. Parallel tests would wait for each other and block the runner's threads.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
