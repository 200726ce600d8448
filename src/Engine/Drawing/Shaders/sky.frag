in vec3 vWay;                // from the eye
out vec4 oColour;
uniform vec3 uZenith, uMiddle, uHorizon, uDisc;
uniform vec3 uSkyShape;      // glow round the sun, size of the disc as a cosine, stars
void main() {
    vec3 v = normalize(vWay);
    float y = max(v.y, 0.0), sun = max(dot(v, uToSun), 0.0), low = 1.0 - smoothstep(0.0, 0.22, y);
    vec3 c = mix(mix(uMiddle, uHorizon, low), uZenith, smoothstep(0.15, 0.75, y));
    c = mix(c, mix(uHorizon, uFogSun, pow(sun, 6.0)), low);
    c += uDisc * uSkyShape.x * (0.5 * pow(sun, 24.0) + 0.6 * pow(sun, 220.0));
    c = mix(c, uDisc * 1.5, smoothstep(uSkyShape.y, uSkyShape.y + 0.0002, sun));
    vec3 star = fract(v * 90.0) - 0.5;
    c += uSkyShape.z * step(0.985, fract(sin(dot(floor(v * 90.0), vec3(12.9, 78.2, 37.7))) * 43758.5)) * smoothstep(0.28, 0.0, length(star)) * smoothstep(0.08, 0.4, y);
    oColour = vec4(tone(c), 1.0);
}

