uniform vec3 uZenith, uMiddle, uHorizon, uDisc;
uniform vec3 uSkyShape;      // glow round the sun, size of the disc as a cosine, stars

// The sky without what is sharp: v is the way from the eye.
vec3 skyColour(vec3 v) {
    float y = max(v.y, 0.0), sun = max(dot(v, uToSun), 0.0), low = 1.0 - smoothstep(0.0, 0.22, y);
    vec3 c = mix(mix(uMiddle, uHorizon, low), uZenith, smoothstep(0.15, 0.75, y));
    c = mix(c, mix(uHorizon, uFogSun, pow(sun, 6.0)), low);
    return c + uDisc * uSkyShape.x * (0.5 * pow(sun, 24.0) + 0.6 * pow(sun, 220.0));
}
